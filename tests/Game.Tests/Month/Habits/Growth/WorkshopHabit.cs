/*
 * Runs the whole life of a piece of equipment, from the recipe to the gems in it. Play forges
 * before it dresses, so that new pieces can be worn at once, and dresses before it smelts, so that
 * better ones are put on first. Strengthening and gems come last and concern only what the team
 * then wears. Forging, smelting and gem work draw on the same stamina, which HasStamina tops up
 * with potions, while strengthening makes do with what is there.
 */
namespace Tests.Month;

using GameClient;

/// <summary>Forges, dresses the team and then the bench, smelts what is left, and strengthens and sets what the team wears.</summary>
public sealed class WorkshopHabit : Habit
{
    private const int Slots = 6, ForgedPerVisit = 2, SafeLevel = 10, GemsOfNext = 3;

    /// <summary>
    /// Read afresh on each enumeration, so it follows changes of team and equipment.
    /// </summary>
    private static IEnumerable<EquipInfo> Worn => Squad.Team.SelectMany(hero => hero.Equips).OfType<EquipInfo>();

    public override Stage When => Stage.Grow;
    public override string Function => "Equip";
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        if (Visit.IsOpen("Equip.Build") && visit.Round == 0) Forge(visit);
        foreach (var hero in Squad.Team.Concat(Squad.Bench)) Dress(visit, hero);
        if (Visit.IsOpen("Equip.Defuse")) Smelt(visit);
        if (Visit.IsOpen("Equip.Intensity")) Strengthen(visit);
        if (Visit.IsOpen("Equip.Inlay")) SetGems(visit);
    }

    /// <summary>
    /// Drinks potions one at a time until the amount is reached or none is left. They stay drunk
    /// even when the answer is false.
    /// </summary>
    private static bool HasStamina(Visit visit, int amount)
    {
        while (Client.Me.Stamina.NowValue < amount && Client.Bag.GetItems(ItemType.StaminaPotion) is [var food, ..]) visit.Do(done => food.Use(1, [], done));
        return Client.Me.Stamina.NowValue >= amount;
    }

    /// <summary>For the slot in which the team is worst off, by the best recipe that he has the means for.</summary>
    private static void Forge(Visit visit)
    {
        foreach (var iron in Client.Bag.GetItems(ItemType.EquipTridhatuIron)) visit.Do(done => Client.Equip.UseEquipIron(iron.Data!.ID, iron.Amount, done));
        var recipes = Client.Equip.GetBuildDataList(Client.Me.Level);
        // A slot counts as its lowest piece in the team, and an empty one as 0: with slots at 30,
        // 0 and 20, the second and then the third are served.
        foreach (int slot in Enumerable.Range(0, Slots).OrderBy(slot => Squad.Team.Min(hero => hero.Equips[slot]?.HeroLevel ?? 0)).Take(ForgedPerVisit))
        {
            var recipe = recipes.First(recipe => recipe.Type!.EqIndex == slot);
            // Lacking means for one slot end the forging altogether; the next slot isn't tried.
            // Stamina is checked late because the check may drink potions.
            if (ModEquip.DefuseValue < recipe.DefuseValue || recipe.SubItems.Exists(mat => mat.Data!.NowAmount < mat.Amount)
                || !HasStamina(visit, recipe.Stamina) || Client.Bag.GetBagInfoByType(ItemClass.Equipment)!.RemainRoom == 0) return;
            List<ItemAmount> charm = [.. Client.Bag.GetItems(ItemType.EquipBuildItem).Take(1).Select(charms => new ItemAmount(charms.Data, 1))];
            visit.Get<List<EquipInfo>>(done => Client.Equip.Build(recipe.ID, charm, done));
            // The amounts used are taken off the items here, by hand, once the build is through;
            // the next slot's check reads them.
            foreach (var used in recipe.SubItems.Concat(charm)) used.Data!.ChangeAmount(-used.Amount);
        }
    }

    private static void Dress(Visit visit, HeroInfo hero)
    {
        List<EquipInfo> better = [];
        // A worn piece is replaced only for a gain of more than 15 percent: at a worth of 100, a
        // piece of 115 stays off and one of 120 goes on. An empty slot takes the best there is.
        foreach (var (slot, worn) in hero.Equips.Index())
            if (hero.GetOwnEquips(slot).MaxBy(Worth) is { } best && (worn is null || Worth(best) > Worth(worn) * 1.15f)) better.Add(best);
        if (better.Count > 0) visit.Do(done => hero.OnekeyEquip(better, done));
    }

    /// <summary>Without its gems, which can move on to the next piece.</summary>
    private static float Worth(EquipInfo piece) => ModEquip.CalcBattlePoint(piece.BaseAttr + piece.IntensifyAttr * 0.5f, piece.BaseBuff);

    private static void Smelt(Visit visit)
    {
        // Only pieces at or below the level of the team's lowest hero go. If stamina falls short
        // even after the potions, pieces are dropped from the front until the rest can be paid
        // for; an empty list needs none.
        var spare = Client.Equip.GetInfo().FindAll(piece => piece.HeroLevel <= Squad.Team.Min(hero => hero.Level.Level));
        while (spare.Count > 0 && !HasStamina(visit, spare.Sum(piece => piece.GetGradeData()!.DefuseStamin))) spare.RemoveAt(0);
        if (spare.Count > 0) visit.Do(done => Client.Equip.Defuse(spare, (success, _, _) => done(success)));
    }

    /// <summary>Where a failure costs a level, only with charms.</summary>
    private static void Strengthen(Visit visit)
    {
        var stone = Client.Item.FindItemByType(ItemType.IntensifyMat)!;
        // Below level 10 no charm is added. From 10 on, one each from up to two piles goes in, and
        // CanTry demands at least one.
        static List<ItemAmount> Charms(EquipInfo piece) =>
            [.. Client.Bag.GetItems(ItemType.EquipIntensifyItem).Take(piece.IntensifyLevel < SafeLevel ? 0 : 2).Select(charms => new ItemAmount(charms.Data, 1))];
        // The gold may be a fifteenth of his purse at most: a step of 1,000 needs 15,000. A piece
        // without data for a next step is left out.
        bool CanTry(EquipInfo piece) => (piece.IntensifyLevel < SafeLevel || Charms(piece).Count > 0) && piece.GetEquipIntensifyData() is { } step
            && stone.NowAmount >= step.MatAmount && Squad.Affords(step.CoinCost, share: 15) && Client.Me.Stamina.NowValue >= step.StaminCost;
        Squad.Evenly(Worn, CanTry, piece => piece.IntensifyLevel, piece =>
            visit.Do(done => piece.Intensify([new(stone, piece.GetEquipIntensifyData()!.MatAmount), .. Charms(piece)], (success, _) => done(success))));
    }

    private static void SetGems(Visit visit)
    {
        const int stamina = 12;
        // One locked hole per piece is drilled on each call, before the open holes are filled, so
        // that a hole opened now can take a gem at once.
        foreach (var piece in Worn)
            if (piece.GetStoneInfos.Find(hole => hole.State == StoneState.Lock) is { } locked && DrillFor(piece) is { } drill)
                visit.Do(done => locked.Trepan(drill.Data!.ID, done));
        foreach (var hole in Worn.SelectMany(piece => piece.GetStoneInfos).Where(hole => hole.State == StoneState.Open))
            if (Client.Bag.GetItems(ItemType.EquipGemItem).MaxBy(gems => gems.Data!.ItemParam) is { } best && HasStamina(visit, stamina))
                visit.Do(done => hole.Inlay(best.Data!.ID, done));

        // Three gems of a kind are the least for a step, and the gold may be a fifteenth of his
        // purse at most. Holes were served first, so only gems left over are combined.
        bool CanCombine(BagItemInfo gems) =>
            gems.Amount >= GemsOfNext && Client.Equip.GetGemCompoundData(gems.Data!.ID) is { } step && Squad.Affords(step.GoldCost, 15);
        while (Client.Bag.GetItems(ItemType.EquipGemItem).Find(CanCombine) is { } gems && HasStamina(visit, stamina))
            visit.Do(done => Client.Equip.GemCompound(gems.Data!.ID, done));
    }

    /// <summary>
    /// The setting holds two numbers parted by a bar, both inclusive: with 20|40 a drill suits
    /// pieces of level 20 to 40. Null means that no drill fits.
    /// </summary>
    private static BagItemInfo? DrillFor(EquipInfo piece) => Client.Bag.GetItems(ItemType.EquipTrepaItem).Find(drills =>
        Client.System.GetMiscValue<string>($"Gem.Trepan{drills.Data!.ItemParam}")!.Split('|').Select(int.Parse).ToArray() is [var lowest, var highest]
        && piece.HeroLevel >= lowest && piece.HeroLevel <= highest);
}
