/*
 * Changes the player's heroes locally and tells the server, in two ways. Upgrades are applied at
 * once by TryRaise and recorded in Skills or Stats; equipping, resets and sales go through
 * Requests.Ask and touch the account in its callback. Signals are posted after the account has
 * changed, so listeners read the new state.
 */
namespace Eightfold;

/// <summary>Sends requests about heroes: equipment, upgrades, resets and sales.</summary>
public static class HeroInteractsHandler
{
    /// <summary>
    /// Skill and stat levels are collected separately, as each kind has its own op code.
    /// </summary>
    private static readonly RaisedLevels Skills = new(OpCode.HERO_UPGRADE_SKILL);
    private static readonly RaisedLevels Stats = new(OpCode.HERO_UPGRADE_STAT);

    private static IAccount Account => DataAccountPlayer.Own;

    private static RuleBook Rules => DataAccountPlayer.Rules;

    /// <param name="id">See <see cref="Equipping.Equip"/>.</param>
    public static void EquipHeroItem(int heroId, EquipmentType slot, int id) => EquipHeroItem(heroId, [(slot, id)]);

    /// <summary>Equips several items in one request. Either all changes are made or none.</summary>
    public static void EquipHeroItem(int heroId, IReadOnlyList<(EquipmentType Slot, int Id)> changes) => Requests.Ask(
        OpCode.HERO_ITEM_EQUIP, changes.Aggregate(new UnknownOutbound().PutByte(heroId).PutByte(changes.Count),
            (body, change) => body.PutByte((int)change.Slot).PutInt(change.Id)), () =>
        {
            foreach (var (slot, id) in changes)
                Equipping.Equip(DataAccountPlayer.PlayerInventory!, DataAccountPlayer.PlayerHeroes!.GetPlayerHero(heroId)!, slot, id);
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.EquipItemButton);
            BagSignals.ChangeAccessoryEquipped.Post(heroId);
        });

    /// <summary>
    /// Upgrades the hero at once, and reports it to the server later. Returns false if the upgrade isn't possible or
    /// the player can't pay for it.
    /// </summary>
    public static bool UpgradeSkillHero(int heroId, int skill, int levels = 1) =>
        TryRaise(SkillGrowth.Raise(Account, heroId, new Dictionary<int, int> { [skill] = levels }, Rules), () => Skills.Add(heroId, skill, levels));

    /// <inheritdoc cref="UpgradeSkillHero"/>
    public static bool UpgradeStatHero(int heroId, StatType stat, int levels = 1) =>
        TryRaise(StatGrowth.Raise(Account, heroId, new Dictionary<int, int> { [(int)stat] = levels }, Rules), () => Stats.Add(heroId, (int)stat, levels));

    /// <summary>
    /// The reset is passed as a function, so it is worked out from the account as it is when the
    /// callback runs, not at the time of this call.
    /// </summary>
    public static void ResetSkillHero(int heroId, Action done) =>
        Reset(OpCode.HERO_RESET_SKILL, heroId, SkillGrowth.Refund, () => SkillGrowth.Reset(Account, heroId, Rules), done);

    public static void ResetStatHero(int heroId, Action done) =>
        Reset(OpCode.HERO_RESET_STAT, heroId, StatGrowth.Refund, () => StatGrowth.Reset(Account, heroId, Rules), done);

    /// <summary>Sells a hero. The equipment returns to the bag.</summary>
    public static void SellHero(int heroId) => Requests.Ask<FullRewardAndByteIdInbound>(OpCode.HERO_SELL, new UnknownOutbound().PutByte(heroId), answer =>
    {
        // The hero leaves before the rewards are added and the signal is posted, so listeners no
        // longer find it.
        Account.Leave(heroId);
        ResourcesUtil.Instance.AddFullReward(answer.FullReward);
        RewardLists.ShowToastRewards(answer.FullReward);
        AccountSignals.SubHero.Post(heroId);
    });

    /// <summary>
    /// The caller has worked out the change, but nothing is applied until both checks pass; a false
    /// result means no payment, no report and no signal. The report is an action so that it runs
    /// only for upgrades that were settled.
    /// </summary>
    private static bool TryRaise(AccountChange deal, Action tell)
    {
        if (!deal.IsPossible || !ResourcesUtil.Instance.IsEnough([.. deal.Costs])) return false;
        ResourcesUtil.Instance.Settle(deal);
        tell();
        AccountSignals.HeroGrew.Post();
        return true;
    }

    private static void Reset(OpCode opCode, int heroId, Func<PlayerHero, RuleBook, List<Resource>> refund, Func<AccountChange> reset, Action done) =>
        Requests.Ask(opCode, new UnknownOutbound().PutByte(heroId), () =>
        {
            // Has to be worked out before the reset is settled: the refund depends on the hero's
            // levels, which the reset takes away.
            var paid = refund(Account.Heroes.GetPlayerHero(heroId)!, Rules);
            ResourcesUtil.Instance.Settle(reset());
            ResourcesUtil.Instance.AddRewards(paid);
            RewardLists.ShowToastRewards(new FullReward { Rewards = paid });
            AccountSignals.HeroGrew.Post();
            done();
        });
}
