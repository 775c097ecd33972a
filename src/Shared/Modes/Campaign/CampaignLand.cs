/*
 * Runs the shared land flow for the main campaign and adds its own rules. Enter lets the base
 * class check the stage before the ad buff is considered. After the battle, GetQuestEvents and
 * RecordVictory share the record that RecordOf returns. The lazy quest events have to be
 * enumerated before the victory is recorded, because a cleared stage no longer yields the event
 * for passing it.
 */
namespace Eightfold;

/// <summary>
/// The campaign. It has features that other lands don't have: a free first battle, buffs for watching an ad, A/B tests
/// of rewards and enemies, quest progress, and the piggy bank.
/// </summary>
public sealed class CampaignLand() : Land("Campaign", TypeMode.PVEMode)
{
    public override IStageProgress RecordOf(IAccount account) => account.Get<PlayerCampaign>();

    /// <summary>
    /// Free as long as no stage is recorded at all, however many battles were started.
    /// </summary>
    public override Money EntryCostOf(StageDefinition stage, IAccount account) =>
        RecordOf(account).QuestMasks.Count == 0 ? new Money(MoneyType.Stamina, 0) : base.EntryCostOf(stage, account);

    public override BattleEntry ReadEntry(ByteBuf body) => new(new(body.GetInt()), HasWatchedAd: body.GetBool());

    public override AccountChange Enter(PlayerContext player, BattleEntry entry)
    {
        var (change, campaign) = (base.Enter(player, entry), player.Account.Get<PlayerCampaign>());
        if (!change.IsPossible) return change;
        if (entry.HasWatchedAd != true) return change with { Apply = () => campaign.LastPlayedStageId = entry.Place.Id };
        // The new change has an empty cost list instead of the base one, so an entry with an ad
        // takes no stamina. The ad counts only once the change is applied.
        return player.Rules.Get(AssetPaths.BuffCardConfigData).IsOffered(campaign)
            && player.Events.GetActiveRun(GameEventType.EVENT_ADS_BUFF_POWER_CAMPAIGN, player.Rules.Now) is not null
            ? new AccountChange([], () => (campaign.BuffAdsWatched, campaign.LastPlayedStageId) = (campaign.BuffAdsWatched + 1, entry.Place.Id))
            : LogicCode.INVALID_INPUT_DATA;
    }

    public override void RecordVictory(PlayerContext player, BattlePlace place, BattleResultMessage result)
    {
        base.RecordVictory(player, place, result);
        PiggyBank.AddVictory(player, place.Id);
    }

    public override IEnumerable<QuestEvent> GetQuestEvents(PlayerContext player, BattleResultMessage result, bool isWon)
    {
        // Added as long, since a sum of int throws on overflow: two counts of 2,000,000,000 make
        // 4,000,000,000. Zero kills yield no event.
        if (result.KillsByEnemy.Values.Sum(count => (long)count) is > 0 and var killed) yield return new(QuestType.CAMPAIGN_KILL_ENEMY, killed);
        foreach (var hero in result.HeroIds) yield return new(QuestType.HERO_USE_CAMPAIGN, TargetId: hero);
        if (!isWon) yield break;
        yield return new(QuestType.CAMPAIGN_WIN);
        foreach (var hero in result.HeroIds) yield return new(QuestType.HERO_CAPAIGN_WIN, TargetId: hero);
        if (!RecordOf(player.Account).QuestMasks.IsCleared(result.StageId)) yield return new(QuestType.CAMPAIGN_PASS_STAGE, TargetId: result.StageId);
    }

    protected override StageRewards RewardsOf(int stage, int variant, PlayerContext player) =>
        StageRewardVariants.Find(stage, variant, player.Rules);
}
