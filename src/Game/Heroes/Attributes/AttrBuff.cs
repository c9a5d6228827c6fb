/*
 * Carries the basic and the finer attributes together, so that one operator combines both, field
 * by field. A plain number stands for itself in every field: multiplying by 2 doubles all of them.
 */
namespace GameClient;

/// <summary>All attributes of a fighter.</summary>
public struct AttrBuff(PrimaryAttr attr, ExtraBuff buff)
{
    public PrimaryAttr Attr = attr;
    public ExtraBuff Buff = buff;

    public readonly void Deconstruct(out PrimaryAttr attr, out ExtraBuff buff)
    {
        attr = Attr;
        buff = Buff;
    }

    public static implicit operator AttrBuff(float value) => new(value, value);
    public static AttrBuff operator +(AttrBuff a, AttrBuff b) => new(a.Attr + b.Attr, a.Buff + b.Buff);
    public static AttrBuff operator -(AttrBuff a, AttrBuff b) => new(a.Attr - b.Attr, a.Buff - b.Buff);
    public static AttrBuff operator *(AttrBuff a, AttrBuff b) => new(a.Attr * b.Attr, a.Buff * b.Buff);
    /// <summary>
    /// A zero field in b throws nothing: 5 / 0 becomes infinity, 0 / 0 NaN.
    /// </summary>
    public static AttrBuff operator /(AttrBuff a, AttrBuff b) => new(a.Attr / b.Attr, a.Buff / b.Buff);
}
