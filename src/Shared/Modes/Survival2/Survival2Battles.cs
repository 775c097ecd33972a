namespace Eightfold;

/// <summary>The ladder of waves: a ticket leads in, each victory to the next one, with what is left of the hero. Every few waves are won for good.</summary>
public sealed class Survival2Battles() : BattleMode(TypeMode.Survival2Mode)
{
    /// <summary>Until the message is there.</summary>
    private const int Leeway = 20;

    public override BattleWish ReadWish(ByteBuf body) => new(new(body.GetShort()));

    /// <summary>Of a defeat nothing is told.</summary>
    public override CompleteCampaignMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var (health, time, wave) = (body.GetInt(), body.GetLong(), body.GetShort());
        return new Survival2Result(wave > 0 ? wave : place.Id, health, time);
    }

    public override bool IsPossible(Buyer player, CompleteCampaignMessage result, long seconds)
    {
        var (won, rules) = ((Survival2Result)result, Survival2DataCollection.Of(player).Config);
        return won.Health is >= 0 and <= (int)PlayerSurvival2.FullHealth
            && won.Time >= 0
            && won.Time <= Math.Min(rules.StageClearTime, seconds + Leeway)
            && won.StageId <= rules.TotalWave;
    }

    public override Deal Enter(Buyer player, BattleWish wish)
    {
        var (run, rules) = (player.Account.Get<PlayerSurvival2>(), Survival2DataCollection.Of(player).Config);
        return wish.Place.Id == run.Wave && run.Wave <= rules.TotalWave ? new Deal([rules.Cost], run.Restart) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
    }

    public override IEnumerable<Resource> Spoils(Buyer player, BattlePlace place, int variant) =>
        player.Account.Get<PlayerSurvival2>().RewardClaimed.Contains(place.Id) ? [] : Survival2DataCollection.Of(player).GetRewards(place.Id);

    public override void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result)
    {
        var (run, won, tables) = (player.Account.Get<PlayerSurvival2>(), (Survival2Result)result, Survival2DataCollection.Of(player));
        run.Win(place.Id, won.Health, won.Time);
        if (tables.Config.SaveInterval > 0 && place.Id % tables.Config.SaveInterval == 0 || place.Id == tables.Config.TotalWave) run.Save();
        run.ChoosingBuffCard = tables.Config.HasCard(place.Id) ? Survival2Cards.Offer(tables.Cards, run, place.Id) : [];
    }

    public override void Fail(Buyer player) => player.Account.Get<PlayerSurvival2>().Restart();

    public override IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon) => [new(QuestType.PLAY_SURVIVAL_RANDOM)];

    public override void TellStart(ByteBuf answer, Buyer player, long battle) { }

    public override void TellVictory(ByteBuf answer, Buyer player, FullReward pay)
    {
        base.TellVictory(answer, player, pay);
        answer.PutShortList(player.Account.Get<PlayerSurvival2>().ChoosingBuffCard);
    }

    public override long SeasonOf(Buyer player) => player.Account.Get<PlayerSurvival2>().CurrentSeason;
}

/// <summary>How a wave was won.</summary>
public sealed class Survival2Result : CompleteCampaignMessage
{
    /// <param name="health">What is left of the hero, in ten-thousandths.</param>
    /// <param name="time">Seconds that it took.</param>
    public Survival2Result(int wave, int health, long time) => (StageId, Health, Time) = (wave, health, time);

    public int Health { get; }

    public long Time { get; }
}
