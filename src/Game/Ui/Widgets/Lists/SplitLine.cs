using System.Numerics;
using Engine;

public partial class LoopListContent
{
    public enum ListDirection { Horizontal, Vertical }

    /// <summary>A fixed object between the rows, such as the heading of a section. The rows after it make room.</summary>
    [Record]
    public sealed class SplitLine
    {
        /// <summary>Where it stands in the content.</summary>
        public Vector3 pos;

        /// <summary>Its template below "UI/Item/".</summary>
        public string obj = "";

        /// <summary>Handed to the entry component of the object, if it has one.</summary>
        public string data = "";
        public float height, width;
        public bool isShow = true;
    }
}
