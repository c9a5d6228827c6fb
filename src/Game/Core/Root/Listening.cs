namespace GameClient;

using Engine;

/// <summary>Listeners that end with their owner, so that nobody has to remove them.</summary>
public static class Listening
{
    extension(Component owner)
    {
        /// <summary>Called in <c>OnEnabled</c>; ends when the component is hidden or switched off.</summary>
        public void ListenWhileShown(Action<EventEnum, object?[]> listener, params EventEnum[] types) => owner.WhenDisabled(Start(listener, types));

        /// <inheritdoc cref="ListenWhileShown(Component, Action{EventEnum, object?[]}, EventEnum[])"/>
        public void ListenWhileShown(Action listener, params EventEnum[] types) => owner.ListenWhileShown((_, _) => listener(), types);

        /// <summary>Called in <c>OnCreated</c>; ends with the component, or at logout.</summary>
        public void ListenWhileAlive(Action<EventEnum, object?[]> listener, params EventEnum[] types) => owner.WhenDestroyed(Start(listener, types));

        /// <inheritdoc cref="ListenWhileAlive(Component, Action{EventEnum, object?[]}, EventEnum[])"/>
        public void ListenWhileAlive(Action listener, params EventEnum[] types) => owner.ListenWhileAlive((_, _) => listener(), types);

        /// <summary>For what outlives a player's visit, such as the city: ends only with the component.</summary>
        public void ListenAcrossLogouts(Action<EventEnum, object?[]> listener, params EventEnum[] types)
        {
            var events = Client.EventMgr;
            foreach (var type in types) events.AddSysListener(type, listener);
            owner.WhenDestroyed(() =>
            {
                foreach (var type in types) events.RemoveSysListener(type, listener);
            });
        }
    }

    /// <returns>What ends it.</returns>
    internal static Action Start(Action<EventEnum, object?[]> listener, EventEnum[] types)
    {
        var events = Client.EventMgr;
        foreach (var type in types) events.AddListener(type, listener);
        return () =>
        {
            foreach (var type in types) events.RemoveListener(type, listener);
        };
    }
}
