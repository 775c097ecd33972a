namespace Eightfold;

/// <summary>Sends requests about heroes: equipment, upgrades, resets and sales.</summary>
public static class HeroRequests
{
    private static readonly PendingUpgrades UnreportedSkillLevels = new(OpCode.HERO_UPGRADE_SKILL);
    private static readonly PendingUpgrades UnreportedStatLevels = new(OpCode.HERO_UPGRADE_STAT);

    private static IAccount Account => DataAccountPlayer.Account;

    private static RuleBook Rules => DataAccountPlayer.Rules;

    /// <param name="id">Unique id of the piece of gear, or id of the costume; <see cref="Equipping.NoItem"/> to take the item off.</param>
    public static void EquipHeroItem(int heroId, EquipmentType slot, int id) => EquipHeroItem(heroId, [(slot, id)]);

    /// <summary>Equips several items in one request. Either all changes are made or none.</summary>
    public static void EquipHeroItem(int heroId, IReadOnlyList<(EquipmentType Slot, int Id)> changes) => Requests.Ask(
        OpCode.HERO_ITEM_EQUIP, changes.Aggregate(new OutboundBuilder().PutByte(heroId).PutByte(changes.Count),
            (body, change) => body.PutByte((int)change.Slot).PutInt(change.Id)), () =>
        {
            foreach (var (slot, id) in changes)
                Equipping.Equip(DataAccountPlayer.PlayerInventory!, DataAccountPlayer.PlayerHeroes!.GetPlayerHero(heroId)!, slot, id);
            SoundManager.Instance.PlaySound(SoundType.EquipItemButton);
            BagSignals.HeroEquipmentChanged.Post(heroId);
        });

    /// <summary>
    /// Upgrades the hero at once, and reports it to the server later. Returns false if the upgrade isn't possible or
    /// the player can't pay for it.
    /// </summary>
    public static bool UpgradeSkillHero(int heroId, int skillId, int levels = 1) =>
        TryUpgrade(SkillGrowth.Upgrade(Account, heroId, new Dictionary<int, int> { [skillId] = levels }, Rules),
            () => UnreportedSkillLevels.Add(heroId, skillId, levels));

    /// <inheritdoc cref="UpgradeSkillHero"/>
    public static bool UpgradeStatHero(int heroId, StatType stat, int levels = 1) =>
        TryUpgrade(StatGrowth.Upgrade(Account, heroId, new Dictionary<int, int> { [(int)stat] = levels }, Rules),
            () => UnreportedStatLevels.Add(heroId, (int)stat, levels));

    public static void ResetSkillHero(int heroId, Action done) =>
        Reset(OpCode.HERO_RESET_SKILL, heroId, SkillGrowth.Refund, () => SkillGrowth.Reset(Account, heroId, Rules), done);

    public static void ResetStatHero(int heroId, Action done) =>
        Reset(OpCode.HERO_RESET_STAT, heroId, StatGrowth.Refund, () => StatGrowth.Reset(Account, heroId, Rules), done);

    /// <summary>Sells a hero. The hero's gear and pet stay with the player.</summary>
    public static void SellHero(int heroId) => Requests.Ask<FullRewardAndByteIdInbound>(OpCode.HERO_SELL, new OutboundBuilder().PutByte(heroId), answer =>
    {
        Account.RemoveHero(heroId);
        ResourcesUtil.Instance.AddFullReward(answer.FullReward);
        RewardHelper.ShowToastRewards(answer.FullReward);
        AccountSignals.HeroSold.Post(heroId);
    });

    private static bool TryUpgrade(AccountChange change, Action report)
    {
        if (!change.IsPossible || !ResourcesUtil.Instance.CanAfford([.. change.Costs])) return false;
        ResourcesUtil.Instance.ApplyChange(change);
        report();
        AccountSignals.HeroUpgraded.Post();
        return true;
    }

    private static void Reset(OpCode opCode, int heroId, Func<PlayerHero, RuleBook, List<Resource>> refund, Func<AccountChange> reset, Action done) =>
        Requests.Ask(opCode, new OutboundBuilder().PutByte(heroId), () =>
        {
            var refunded = refund(Account.Heroes.GetPlayerHero(heroId)!, Rules);
            ResourcesUtil.Instance.ApplyChange(reset());
            ResourcesUtil.Instance.AddRewards(refunded);
            RewardHelper.ShowToastRewards(new FullReward { Resources = refunded });
            AccountSignals.HeroUpgraded.Post();
            done();
        });
}
