namespace Eightfold;

/// <summary>
/// What the campaign has before other lands: its first battle is a gift, an advert makes the heroes stronger, other pay and
/// other enemies are tried out, and quests and piggy banks hear of it.
/// </summary>
public sealed class CampaignLand() : Land("Campaign", TypeMode.PVEMode)
{
    public override IStarRecord RecordOf(IAccount account) => account.Get<PlayerCampaign>();

    public override Money EntryTo(StageReward stage, IAccount account) =>
        RecordOf(account).CampaignProcess.Count == 0 ? new Money(MoneyType.Stamina, 0) : base.EntryTo(stage, account);

    public override BattleWish ReadWish(ByteBuf body) => new(new(body.GetInt()), IsWatchAds: body.GetBool());

    public override Deal Enter(Buyer player, BattleWish wish)
    {
        var entry = base.Enter(player, wish);
        if (wish.IsWatchAds != true || !entry.IsPossible) return entry;
        var campaign = player.Account.Get<PlayerCampaign>();
        return player.Rules.Get(Loaders.BuffCardConfigData).IsOffered(campaign)
            && player.Events.Running(GameEventType.EVENT_ADS_BUFF_POWER_CAMPAIGN, player.Rules.Now) is not null
            ? new Deal([], () => campaign.TimeWatchAds++) : LogicCode.INVALID_INPUT_DATA;
    }

    public override void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result)
    {
        base.Conquer(player, place, result);
        PiggyBank.Save(player, place.Id);
    }

    public override IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon)
    {
        if (result.EnemyKilled.Values.Sum(number => (long)number) is > 0 and var killed) yield return new(QuestType.CAMPAIGN_KILL_ENEMY, killed);
        foreach (var hero in result.ListHero) yield return new(QuestType.HERO_USE_CAMPAIGN, Target: hero);
        if (!isWon) yield break;
        yield return new(QuestType.CAMPAIGN_WIN);
        foreach (var hero in result.ListHero) yield return new(QuestType.HERO_CAPAIGN_WIN, Target: hero);
        if (!RecordOf(player.Account).CampaignProcess.IsPassed(result.StageId)) yield return new(QuestType.CAMPAIGN_PASS_STAGE, Target: result.StageId);
    }

    protected override StageCampaignReward PayOf(int stage, int variant, Buyer player) => StageCampaignRewardData.Find(stage, variant, player.Rules);
}
