namespace Eightfold;

/// <summary>Requests to the server about Survival 2.</summary>
public static class Survival2Handler
{
    private static ResourcesUtil Purse => ResourcesUtil.Instance;

    private static Survival2Battles Mode => BattleModes.Survival2;

    private static PlayerSurvival2 Run => DataAccountPlayer.PlayerSurvival2!;

    /// <summary>Starts a run for a ticket, at the wave after the last saved one.</summary>
    public static void PlaySurvival2(int wave, Action begun) => Requests.Ask(OpCode.SURVIVAL_RANDOM_PLAY, new UnknownOutbound().PutShort(wave), () =>
    {
        Mode.SettleEntry(PlayerContext.Local, new BattleEntry(new(wave)));
        begun();
    });

    /// <summary>Continues the run with the next wave.</summary>
    public static void ContinueSurvival2(int wave, Action begun, Action refused) =>
        Requests.Ask(OpCode.SURVIVAL_RANDOM_CONTINUE, new UnknownOutbound().PutShort(wave), begun, refused);

    /// <param name="won">Shows the rewards. They are added to the account afterwards.</param>
    public static void WinSurvival2(float remainHealth, long clearTime, int wave, Action<FullReward> won, Action refused)
    {
        var health = (int)MathF.Round(remainHealth * PlayerSurvival2.FullHealth);
        Requests.Ask<Survival2WinInbound>(OpCode.SURVIVAL_RANDOM_WIN, new UnknownOutbound().PutInt(health).PutLong(clearTime).PutShort(wave), answer =>
        {
            DataAccountPlayer.PlayerRanking.Outdate(RankingType.RANKING_SURVIVAL2);
            Mode.SettleVictory(new(wave), new Survival2Result(wave, health, clearTime), answer.FullReward, _ => { });
            Run.ChoosingBuffCard = answer.BuffCardList;
            won(answer.FullReward);
        }, refused);
    }

    public static void LoseSurvival2(Action lost, Action refused) => Requests.Ask(OpCode.SURVIVAL_RANDOM_LOSE, succeeded: () =>
    {
        Mode.RecordDefeat(PlayerContext.Local);
        lost();
    }, refused: refused);

    /// <summary>Ends the run. Waves won since the last saved one have to be repeated.</summary>
    public static void LeaveSurvival2()
    {
        Run.Abandon();
        Requests.AskQuietly<LogicCodeInBound>(OpCode.SURVIVAL_RANDOM_LEAVE);
    }

    public static void PickBuffCard(int cardId, int wave, Action picked, Action refused) => Requests.Ask(
        OpCode.SURVIVAL_RANDOM_BUFF_CARD_PICK, new UnknownOutbound().PutShort(cardId).PutBool(Survival2Cards.IsPaid(Run, cardId)).PutShort(wave), () =>
        {
            Purse.Settle(Survival2Cards.Pick(PlayerContext.Local, cardId, wave));
            picked();
        }, refused);

    /// <summary>For developers: offers another card for the last wave.</summary>
    public static void GetFakeBuffCard() => Requests.Ask<LogicCodeAndIntListInbound>(OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD, succeeded: answer =>
    {
        Run.BuffCardMap.Remove(Run.SavedWave);
        Run.ChoosingBuffCard = answer.IdList;
        MainMenuCanvas.Open<ModuleUIChooseCard>(MainMenuPanelType.ChooseCardPopup)?.InitData(Run.OfferedWave, null);
    });

    /// <summary>Heals the hero after the player has watched an ad.</summary>
    public static void WatchAdToRegenHealth(bool isSkipAds) => Requests.Ask<Survival2WatchAdRegenInbound>(
        OpCode.SURVIVAL_RANDOM_WATCH_AD_REGEN_HEALTH, new UnknownOutbound().PutBool(isSkipAds), answer =>
        {
            Purse.CountAdvert();
            Run.OnWatchAdRegenHealthSuccess(answer.RemainHealth);
            Survival2Signals.WatchAdRegenSuccess.Post();
        });
}

/// <summary>Response to a won wave: rewards, and the cards to choose from.</summary>
public sealed class Survival2WinInbound : FullRewardInbound
{
    public List<int> BuffCardList { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        BuffCardList = buffer.GetShortList();
    }
}

public sealed class Survival2WatchAdRegenInbound : AbstractLogicCode
{
    /// <summary>Remaining health in ten-thousandths of the maximum.</summary>
    public int RemainHealth { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => RemainHealth = buffer.GetShort();
}

public static class Survival2Signals
{
    public static readonly Signal WatchAdRegenSuccess = new();
}
