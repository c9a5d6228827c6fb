namespace NorPlugin.Focus
{
    using Engine;

    /// <summary>Is there only for a remote control.</summary>
    public class EnableOnFocusable : Component
    {
        protected override void OnEnabled() => Host.Active = FocusManager.Ins.Enable;
    }

    /// <summary>Is there only for a touch screen.</summary>
    public class DisableOnFocusable : Component
    {
        protected override void OnEnabled() => Host.Active = !FocusManager.Ins.Enable;
    }
}

namespace GameUI
{
    using System.Numerics;
    using Engine;
    using GameClient;

    /// <summary>Shows and hides elements by the layout. Where the template is at hand, its tv. attributes say it shorter.</summary>
    public class DisableOnTV : Component
    {
        [Record]
        public class DisableObject
        {
            public SceneObject gameObject;

            /// <summary>Hidden on television; else it is there only then.</summary>
            public bool isDisable;
        }

        public DisableObject[] objects = [];

        protected override void OnCreated()
        {
            foreach (var entry in objects) entry.gameObject.Active = Client.Config.IsTVMode != entry.isDisable;
        }
    }

    /// <summary>Gives an element another place on television. Some of its children may stay where they are.</summary>
    [UiElement]
    public class TransformPosOnTV : Component
    {
        public Vector2 pos, sizeOffset;
        public SceneObject[] IgnoreObjects = [];

        protected override void OnCreated()
        {
            if (Client.Config.IsTVMode) DisableTVMode();
        }

        public void DisableTVMode()
        {
            var ignorePos = Array.ConvertAll(IgnoreObjects, o => o.Position);
            Host.Rect!.AnchoredPosition = pos;
            Host.Rect.SizeOffset += sizeOffset;
            for (int i = 0; i < IgnoreObjects.Length; i++) IgnoreObjects[i].Position = ignorePos[i];
        }
    }
}
