/*
 * Draws the survival team and season standing, and turns a click on the fight button into a run or
 * a ticket offer. ShowRecord reads both the survival data and the cached leaderboard, so it is
 * repeated when either answer signal arrives; ShowTeam is repeated through the callback given to
 * the hero dialog. The price follows the ticket balance through a subscription tied to this
 * component.
 */
using R3;

namespace Eightfold;

/// <summary>The player's survival team, season record and rank, and the button that starts a run.</summary>
public sealed class SurvivalFightPanel : SceneComponent
{
    [FromTemplate] private TeamLineup Team { get; set; } = null!;
    [FromTemplate] private Text[] Names { get; set; } = [];
    [FromTemplate] private Text WaveTxt { get; set; } = null!;
    [FromTemplate] private Text ScoreTxt { get; set; } = null!;
    [FromTemplate] private Text RankTxt { get; set; } = null!;
    [FromTemplate] private Text RankPercentText { get; set; } = null!;
    [FromTemplate] private PriceButton FightButton { get; set; } = null!;
    [FromTemplate] private Button ChangeHeroButton { get; set; } = null!;

    protected override void OnCreated()
    {
        SignalBase.Listen(this, ShowRecord, AccountSignals.PartsRequestAnswered, RankingSignals.SurvivalRankingReceived);
        FightButton.Clicked.Add(_ => OnFightClick());
        ChangeHeroButton.Clicked.Add(_ => ModuleUISwitchHero.Open(TypeMode.SurvivalMode, ShowTeam));
        // Too few tickets only set isUnaffordable; isEnabled stays true so that OnFightClick can
        // still offer a ticket.
        DataAccountPlayer.Account.Info.ReactivePlayerInfo?.GetReactiveMoney(MoneyType.SurvivalTicket).Subscribe(tickets => FightButton.Show(
            $"{SurvivalBattles.Ticket.Value}", IconHelper.GetIcon(ResourceType.Money, (int)MoneyType.SurvivalTicket), isEnabled: true, isGold: true,
            isUnaffordable: tickets < SurvivalBattles.Ticket.Value)).AddTo(this);
    }

    protected override void OnActivated()
    {
        // True for a missing board as well as for one that needs reloading.
        if (DataAccountPlayer.Leaderboards.Get(RankingType.RANKING_SURVIVAL)?.NeedsReload() != false)
            RankingHandler.RequestLeaderboards(RankingType.RANKING_SURVIVAL);
        ShowRecord();
        ShowTeam();
    }

    private void ShowRecord()
    {
        // Without survival data the texts keep their present content.
        if (DataAccountPlayer.PlayerSurvival is not { } survival) return;
        // A season high score of 0 counts as not having fought, which blanks wave, score and rank
        // together.
        var hasFought = survival.SeasonHighScore > 0;
        (WaveTxt.Content, ScoreTxt.Content) = hasFought ? ($"{survival.HighScoreWave}", survival.SeasonHighScore.Format()) : ("–", "–");
        var board = DataAccountPlayer.Leaderboards.Get(RankingType.RANKING_SURVIVAL);
        var isRanked = hasFought && board is { Rank: > 0 };
        RankTxt.Content = isRanked ? board!.Rank.Format() : "–";
        RankPercentText.Content = isRanked ? UtilityGame.Format("best_share".Localize(), Math.Max(1, board!.RankPercent)) : "";
    }

    private void ShowTeam()
    {
        var team = DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.SurvivalMode) ?? [];
        Team.Show(team);
        // Names beyond the team are cleared, so a hero from an earlier, larger team doesn't
        // linger.
        for (var i = 0; i < Names.Length; i++) Names[i].Content = i < team.Count ? HeroProfile.Of(team[i].HeroId).GetLocalizedName() : "";
    }

    /// <summary>Offers a ticket if the player has none.</summary>
    private static void OnFightClick()
    {
        if (!ResourcesUtil.Instance.CanAfford(SurvivalBattles.Ticket))
        {
            SurvivalTicketOffer.Show();
            return;
        }
        SoundManager.Instance.PlaySound(SoundType.StartGame);
        // The flag and the start of the battle wait in the callback, which runs only once the
        // server has accepted the entry, so a refusal leaves the player on this screen.
        SurvivalHandler.StartRun(start =>
        {
            SessionActivity.HasPlayedSurvival = true;
            SurvivalRuns.StartRun(start);
        });
    }
}
