/*
 * Fills a panel with the player's survival formation, season record and rank, and starts a run
 * from its button. OnCreated wires the signals, clicks and ticket subscription; OnActivated
 * requests the ranking if needed, then draws from the data already held. LoadInfo runs again on
 * either signal, while LoadCharacterSelect is handed to the hero dialog as its callback.
 */
using R3;

namespace Eightfold;

/// <summary>The player's survival team, season record and rank, and the button that starts a run.</summary>
public sealed class FighterSurvivalInformation : SceneComponent
{
    [FromTemplate] private TeamLineup Team { get; set; } = null!;
    [FromTemplate] private Text[] Names { get; set; } = [];
    [FromTemplate] private Text WaveTxt { get; set; } = null!;
    [FromTemplate] private Text ScoreTxt { get; set; } = null!;
    [FromTemplate] private Text RankTxt { get; set; } = null!;
    [FromTemplate] private Text RankPercentTxt { get; set; } = null!;
    [FromTemplate] private PriceButton FightBtn { get; set; } = null!;
    [FromTemplate] private Button ChangeHeroButton { get; set; } = null!;

    protected override void OnCreated()
    {
        SignalBase.Listen(this, LoadInfo, AccountSignals.GetDataPlayer, RankingSignals.SurvivalUpdateRankingPlayer);
        FightBtn.Clicked.Add(_ => OnFightClick());
        ChangeHeroButton.Clicked.Add(_ => ModuleUISwitchHero.Open(TypeMode.SurvivalMode, LoadCharacterSelect));
        // The button stays enabled even with too few tickets, because the click is what leads to
        // the ticket offer. If ReactivePlayerInfo is null, the whole chain is skipped and nothing
        // is subscribed.
        DataAccountPlayer.Account.Info.ReactivePlayerInfo?.GetReactiveMoney(MoneyType.SurvivalTicket).Subscribe(tickets => FightBtn.Show(
            $"{SurvivalBattles.Ticket.Value}", IconHelper.GetSpriteResource(TypeResources.Money, (int)MoneyType.SurvivalTicket), isEnabled: true, isGold: true,
            isUnaffordable: tickets < SurvivalBattles.Ticket.Value)).AddTo(this);
    }

    protected override void OnActivated()
    {
        // Comparing with false lets null through, so a missing ranking is requested just like a
        // stale one.
        if (DataAccountPlayer.PlayerRanking.Get(RankingType.RANKING_SURVIVAL)?.IsNeedRefresh() != false)
            RankingHandler.GetRankingData(RankingType.RANKING_SURVIVAL);
        LoadInfo();
        LoadCharacterSelect();
    }

    private void LoadInfo()
    {
        if (DataAccountPlayer.PlayerSurvival is not { } own) return;
        var hasFought = own.HighestScoreInSeason > 0;
        (WaveTxt.Content, ScoreTxt.Content) = hasFought ? ($"{own.HighestWave}", own.HighestScoreInSeason.Format()) : ("–", "–");
        var board = DataAccountPlayer.PlayerRanking.Get(RankingType.RANKING_SURVIVAL);
        // A rank of 0 means no place, and without a score this season even a stored rank stays
        // hidden.
        var isRanked = hasFought && board is { Rank: > 0 };
        RankTxt.Content = isRanked ? board!.Rank.Format() : "–";
        // A share of 0 is raised to 1 before it is formatted.
        RankPercentTxt.Content = isRanked ? UtilityGame.Format("best_share".Localize(), Math.Max(1, board!.RankPercent)) : "";
    }

    private void LoadCharacterSelect()
    {
        var team = DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.SurvivalMode) ?? [];
        Team.Show(team);
        // Slots past the team's size are emptied: with three texts and two heroes, the third gets
        // an empty string.
        for (var i = 0; i < Names.Length; i++) Names[i].Content = i < team.Count ? HeroBannerInfo.Of(team[i].HeroId).GetHeroNameLocalized() : "";
    }

    /// <summary>Offers a ticket if the player has none.</summary>
    private static void OnFightClick()
    {
        if (!ResourcesUtil.Instance.IsEnough(SurvivalBattles.Ticket))
        {
            SurvivalTicketOffer.Show();
            return;
        }
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.StartGame);
        SurvivalHandler.PlaySurvival(start =>
        {
            NotificationInGameData.IsCameSurvival = true;
            SurvivalGameplaySceneData.Enter(start);
        });
    }
}
