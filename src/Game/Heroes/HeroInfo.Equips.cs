namespace GameClient;

using System.Numerics;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

/// <summary>The six slots for equipment. Requests about single pieces belong to the pieces, which tell the hero here.</summary>
public partial class HeroInfo
{
    private static readonly Vector3 TipOffset = new(0, -50, 0);

    /// <summary>A request for several pieces is under way; it works the hero's strength out once, at its end.</summary>
    public bool isOneKeyOP;

    /// <summary>The caller takes the piece out of the bag and names its wearer.</summary>
    public void SetEquip(EquipInfo equipInfo)
    {
        Client.Equip.UseRoom(-1);
        Equips[equipInfo.Data.EqIndex] = equipInfo;
        equipInfo.Index = 0;
        BattlePointChangedTip(TipOffset);
    }

    /// <summary>The caller puts the piece back into the bag.</summary>
    public void UnsetEquip(int index)
    {
        Client.Equip.UseRoom(1);
        Equips[index] = null;
        BattlePointChangedTip(TipOffset);
    }

    public bool HasEquipIndex(int equipIndex) => equipIndex is >= 0 and < Slots && Equips[equipIndex] is not null;
    public bool HasEquip => Array.Exists(Equips, piece => piece is not null);
    public bool IsFullEquip => Array.TrueForAll(Equips, piece => piece is not null);

    public EquipState GetEquipState(int eqIndex) =>
        GetRecommondEquip(eqIndex) is null ? EquipState.NotHave : Equips[eqIndex] is null ? EquipState.CanEquip : EquipState.CanReplaced;

    /// <summary>The best piece that the hero could wear there, when it is better than what he wears.</summary>
    public EquipInfo? GetRecommondEquip(int eqIndex)
    {
        if (Client.Equip.GetTypeByIndex(eqIndex) is not { } type) return null;
        var worn = Equips[eqIndex];
        EquipInfo? best = null;
        foreach (var piece in Client.Equip.OfType(type.ID))
            if (piece.HeroLevel <= Level && !piece.IsBind && !(piece.Data == worn?.Data && piece.Grade == worn.Grade)
                && (best is null || CampareEquipList(piece, best) < 0)) best = piece;
        return best is null || worn is null || CampareEquipList(worn, best) > 0 ? best : null;
    }

    /// <summary>Negative when the first is better: by score, then by the level it needs.</summary>
    public int CampareEquipList(EquipInfo lhs, EquipInfo rhs) =>
        lhs.GearScore != rhs.GearScore ? rhs.GearScore.CompareTo(lhs.GearScore) : rhs.HeroLevel.CompareTo(lhs.HeroLevel);

    /// <summary>All pieces of the bag that he could wear there, the best first.</summary>
    public List<EquipInfo> GetOwnEquips(int eqIndex) =>
        Client.Equip.GetTypeByIndex(eqIndex) is { } type ? Client.Equip.GetUnSortEquipByID(type.ID).FindAll(piece => piece.HeroLevel <= Level) : [];

    public Dictionary<int, SkillInfo> GetEquipSkillList()
    {
        var skills = new Dictionary<int, SkillInfo>();
        foreach (var piece in Equips)
            foreach (var skill in piece?.Skills ?? [])
                if (skill.Data is { } data) skills.TryAdd(data.ID, skill);
        return skills;
    }

    public void OnekeyEquip(List<EquipInfo> recEquipList, Action<bool>? onDone)
    {
        isOneKeyOP = true;
        var pieces = JArray.From(recEquipList, piece => new JArray { piece.Data.ID, piece.Index });
        Client.DataPack.Request("Hero", "OnekeyEquip", [Data.ID, pieces], _ =>
        {
            foreach (var piece in recEquipList) Wear(piece);
            CalcProperty();
            isOneKeyOP = false;
            Client.Hero.CheckCanEquip();
            Client.EventMgr.SendEvent(EventEnum.Hero_OnekeyWearEquipment, Data.ID, recEquipList);
            Client.EventMgr.SendEvent(EventEnum.Task_WearEquip);
        }, EndOneKey(onDone));
    }

    private void Wear(EquipInfo piece)
    {
        if (Equips[piece.Data.EqIndex] is { } old)
        {
            old.Hero = null;
            UnsetEquip(piece.Data.EqIndex);
            Client.Equip.Set(old);
        }
        piece.Hero = this;
        Client.Equip.UnSet(piece);
        SetEquip(piece);
    }

    /// <param name="unInlayList">Those that also lose their gems.</param>
    public void OnekeyUnEquip(List<EquipInfo> unEquipList, List<EquipInfo>? unInlayList, Action<bool>? onDone)
    {
        isOneKeyOP = true;
        unInlayList ??= [];
        JArray slots = JArray.From(unEquipList, piece => piece.Data.EqIndex), emptied = JArray.From(unInlayList, piece => piece.Data.EqIndex);
        Client.DataPack.Request("Hero", "OnekeyUnEquip", [Data.ID, slots, emptied], reply => TakeOff(unEquipList, unInlayList, reply), EndOneKey(onDone));
    }

    private Action<bool> EndOneKey(Action<bool>? onDone) => success =>
    {
        isOneKeyOP = false;
        onDone?.Invoke(success);
    };

    /// <param name="reply">[the pieces' numbers in the bag, the holes of those without gems, amounts]</param>
    private void TakeOff(List<EquipInfo> pieces, List<EquipInfo> withoutGems, Reply reply)
    {
        for (int i = 0; i < pieces.Count; i++)
        {
            UnsetEquip(pieces[i].Data.EqIndex);
            pieces[i].Hero = null;
            pieces[i].Index = reply[0][i].AsInt();
            Client.Equip.Set(pieces[i]);
            Client.EventMgr.SendEvent(EventEnum.Hero_OnekeyUnWearEquipment, Data.ID, pieces);
        }
        for (int i = 0; i < withoutGems.Count; i++)
        {
            withoutGems[i].UpdateGems(reply[1][i].GetArray());
            withoutGems[i].CalcBattlePoint();
        }
        Client.Bag.ApplyItemAmount(reply[2].GetArray());
        Client.Hero.CheckCanEquip();
        CalcProperty();
    }

    /// <summary>Whether any slot could hold something better.</summary>
    public void CheckCanEquip()
    {
        if (CanEquipNotify is null) return;
        var found = false;
        for (int slot = 0; slot < Slots && !found; slot++) found = GetRecommondEquip(slot) is not null;
        CanEquipNotify.ChangeNotify(found);
    }

    public void CheckRecommonds(EventEnum type, object?[] args) => CheckCanEquip();

    public void CloseRecommond(EventEnum type, object?[] args)
    {
        if (CanEquipNotify) CheckCanEquip();
    }

    public void HeroUpgradeSkill(EventEnum type, object?[] args) => CheckCanEquip();
}
