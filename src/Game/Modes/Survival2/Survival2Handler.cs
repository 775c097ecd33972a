namespace Eightfold;

/// <summary>Requests to the server about Survival 2, the survival mode with a predefined hero and buff cards.</summary>
public static class Survival2Handler
{
    private static ResourcesUtil Wallet => ResourcesUtil.Instance;

    private static Survival2Battles Mode => BattleModes.SurvivalEvent;

    private static PlayerSurvival2 Run => DataAccountPlayer.PlayerSurvival2!;

    /// <summary>Starts a run for a ticket, at the wave after the last saved one.</summary>
    public static void StartRun(int wave, Action started) => Requests.Ask(OpCode.SURVIVAL_RANDOM_PLAY, new OutboundBuilder().PutShort(wave), () =>
    {
        Mode.ApplyEntry(PlayerContext.Local, new BattleEntry(new(wave)));
        started();
    });

    /// <summary>Continues the run with the next wave.</summary>
    public static void StartNextWave(int wave, Action started, Action refused) =>
        Requests.Ask(OpCode.SURVIVAL_RANDOM_CONTINUE, new OutboundBuilder().PutShort(wave), started, refused);

    /// <param name="completed">Called with the rewards, after they are added to the account.</param>
    public static void ReportVictory(float healthFraction, long clearSeconds, int wave, Action<FullReward> completed, Action refused)
    {
        var health = (int)MathF.Round(healthFraction * PlayerSurvival2.FullHealth);
        Requests.Ask<Survival2WinInbound>(OpCode.SURVIVAL_RANDOM_WIN, new OutboundBuilder().PutInt(health).PutLong(clearSeconds).PutShort(wave), answer =>
        {
            DataAccountPlayer.Leaderboards.Invalidate(RankingType.RANKING_SURVIVAL2);
            Mode.ApplyVictory(new(wave), new Survival2Result(wave, health, clearSeconds), answer.FullReward, _ => { });
            Run.OfferedCardIds = answer.OfferedCards;
            completed(answer.FullReward);
        }, refused);
    }

    public static void ReportDefeat(Action completed, Action refused) => Requests.Ask(OpCode.SURVIVAL_RANDOM_LOSE, onSuccess: () =>
    {
        Mode.RecordDefeat(PlayerContext.Local);
        completed();
    }, onRefused: refused);

    /// <summary>Ends the run. Waves won since the last saved one have to be repeated.</summary>
    public static void LeaveRun()
    {
        Run.Abandon();
        Requests.AskInBackground<LogicCodeInBound>(OpCode.SURVIVAL_RANDOM_LEAVE);
    }

    public static void PickBuffCard(int cardId, int wave, Action picked, Action refused) => Requests.Ask(
        OpCode.SURVIVAL_RANDOM_BUFF_CARD_PICK, new OutboundBuilder().PutShort(cardId).PutBool(Survival2Cards.HasPrice(Run, cardId)).PutShort(wave), () =>
        {
            Wallet.ApplyChange(Survival2Cards.Pick(PlayerContext.Local, cardId, wave));
            picked();
        }, refused);

    /// <summary>For developers: offers another card for the last wave.</summary>
    public static void OfferTestCard() => Requests.Ask<LogicCodeAndIntListInbound>(OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD, onSuccess: answer =>
    {
        Run.ChosenCardIds.Remove(Run.SavedWave);
        Run.OfferedCardIds = answer.IdList;
        MainMenuCanvas.Open<ModuleUIChooseCard>(PanelType.BuffCardSelect)?.Show(Run.OfferedWave, null);
    });

    /// <summary>Heals the hero after the player has watched an ad.</summary>
    public static void HealByAd(bool isAdSkipped) => Requests.Ask<Survival2WatchAdRegenInbound>(
        OpCode.SURVIVAL_RANDOM_WATCH_AD_REGEN_HEALTH, new OutboundBuilder().PutBool(isAdSkipped), answer =>
        {
            Wallet.HandleWatchedAd();
            Run.HealByAd(answer.RemainHealth);
            Survival2Signals.HealedByAd.Post();
        });
}

/// <summary>Response to a won wave: rewards, and the cards to choose from.</summary>
public sealed class Survival2WinInbound : FullRewardInbound
{
    public List<int> OfferedCards { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        OfferedCards = buffer.GetShortList();
    }
}

/// <summary>Response to healing the hero for watching an ad.</summary>
public sealed class Survival2WatchAdRegenInbound : ResultInbound
{
    /// <summary>Remaining health in ten-thousandths of the maximum.</summary>
    public int RemainHealth { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => RemainHealth = buffer.GetShort();
}

public static class Survival2Signals
{
    /// <summary>Raised when the hero was healed for watching an ad.</summary>
    public static readonly Signal HealedByAd = new();
}
