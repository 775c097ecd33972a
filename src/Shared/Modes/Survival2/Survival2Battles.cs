namespace Eightfold;

/// <summary>
/// Survival event: a sequence of increasingly difficult waves. A ticket starts a run; each victory leads to the next
/// wave with the hero's remaining health. Progress is saved every few waves.
/// </summary>
public sealed class Survival2Battles() : BattleMode(TypeMode.Survival2Mode)
{
    /// <summary>
    /// Maximum number of seconds by which a reported duration may exceed the time measured by the server. Messages need
    /// time to arrive.
    /// </summary>
    private const int NetworkDelaySeconds = 20;

    public override BattleEntry ReadEntry(ByteBuf body) => new(new(body.GetShort()));

    /// <summary>Reads the result. After a defeat the message is empty, and the result contains only zeros and the place.</summary>
    public override BattleResultMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var (health, time, wave) = (body.GetInt(), body.GetLong(), body.GetShort());
        return new Survival2Result(wave > 0 ? wave : place.Id, health, time);
    }

    public override bool IsPlausible(PlayerContext player, BattleResultMessage result, long seconds)
    {
        var (won, rules) = ((Survival2Result)result, Survival2Tables.Of(player).Config);
        return won.Health is >= 0 and <= (int)PlayerSurvival2.FullHealth
            && won.Time >= 0
            && won.Time <= Math.Min(rules.WaveTimeLimit, seconds + NetworkDelaySeconds)
            && won.StageId <= rules.WaveCount;
    }

    public override AccountChange Enter(PlayerContext player, BattleEntry entry)
    {
        var (run, rules) = (player.Account.Get<PlayerSurvival2>(), Survival2Tables.Of(player).Config);
        return entry.Place.Id == run.StartWave && run.StartWave <= rules.WaveCount
            ? new AccountChange([rules.Cost], run.Restart) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
    }

    public override IEnumerable<Resource> GetRewards(PlayerContext player, BattlePlace place, int variant) =>
        player.Account.Get<PlayerSurvival2>().RewardedWaves.Contains(place.Id) ? [] : Survival2Tables.Of(player).GetRewards(place.Id);

    public override void RecordVictory(PlayerContext player, BattlePlace place, BattleResultMessage result)
    {
        var (run, won, tables) = (player.Account.Get<PlayerSurvival2>(), (Survival2Result)result, Survival2Tables.Of(player));
        run.RecordVictory(place.Id, won.Health, won.Time);
        if (tables.Config.SaveInterval > 0 && place.Id % tables.Config.SaveInterval == 0 || place.Id == tables.Config.WaveCount) run.SaveProgress();
        run.OfferedCardIds = tables.Config.HasCardOffer(place.Id) ? Survival2Cards.DrawOffer(tables.Cards, run, place.Id) : [];
    }

    public override void RecordDefeat(PlayerContext player) => player.Account.Get<PlayerSurvival2>().Restart();

    public override Dictionary<int, int> GetKills(PlayerContext player, BattleResultMessage result, bool isWon) =>
        isWon ? Survival2Tables.Of(player).GetSpawn(result.StageId).CountByEnemy() : [];

    public override IEnumerable<QuestEvent> GetQuestEvents(PlayerContext player, BattleResultMessage result, bool isWon) =>
        [new(QuestType.PLAY_SURVIVAL_RANDOM)];

    public override void WriteStartResponse(ByteBuf response, PlayerContext player, long battleId) { }

    public override void WriteWinResponse(ByteBuf response, PlayerContext player, FullReward reward)
    {
        base.WriteWinResponse(response, player, reward);
        response.PutShortList(player.Account.Get<PlayerSurvival2>().OfferedCardIds);
    }

    public override long SeasonOf(PlayerContext player) => player.Account.Get<PlayerSurvival2>().CurrentSeason;
}

/// <summary>Result of a wave.</summary>
public sealed class Survival2Result : BattleResultMessage
{
    /// <param name="health">Remaining health of the hero, in ten-thousandths.</param>
    /// <param name="time">Duration in seconds.</param>
    public Survival2Result(int wave, int health, long time) => (StageId, Health, Time) = (wave, health, time);

    public int Health { get; }

    public long Time { get; }
}
