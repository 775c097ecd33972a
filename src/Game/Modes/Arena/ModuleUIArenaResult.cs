/*
 * Fills the result screen of a duel in a single call of Show. The battle summary supplies time,
 * damage, heroes and the opponent's data, while the result message supplies rewards and rating
 * changes. The buttons start hidden and locked and are released after a short delay. Their
 * Interactable flag also decides whether Close does anything, so both ways out open at the same
 * moment.
 */
namespace Eightfold;

/// <summary>Result screen of an arena duel: statistics, rewards and rating changes.</summary>
public sealed class ModuleUIArenaResult : UnanimatedPanel
{
    private const float ButtonDelaySeconds = 1.2f;

    [FromTemplate] private Text Headline { get; set; } = null!;

    /// <summary>Image that replaces the headline's text, in languages for which it exists.</summary>
    [FromTemplate] private Image HeadlineImage { get; set; } = null!;
    [FromTemplate] private Image Ribbon { get; set; } = null!;
    [FromTemplate] private SceneObject Light { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;
    [FromTemplate] private Text BattleTimeText { get; set; } = null!;
    [FromTemplate] private Text DamageDealtText { get; set; } = null!;
    [FromTemplate] private Text DamageReceivedText { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private EloChangeDisplay PlayerElo { get; set; } = null!;
    [FromTemplate] private EloChangeDisplay EnemyElo { get; set; } = null!;

    /// <summary>Shown if the season has ended during the battle.</summary>
    [FromTemplate] private SceneObject SeasonEndedNote { get; set; } = null!;
    [FromTemplate] private UiGroup Buttons { get; set; } = null!;

    public void Show(ArenaBattleSummary info, ArenaBattleResultInbound result, bool isWin)
    {
        SoundManager.Instance.FadeMusic(fadeIn: false, 3);
        SoundManager.Instance.PlaySound(isWin ? SoundType.Victory : SoundType.Defeat);
        BattleResultScreen.ShowHeadline(isWin, Headline, HeadlineImage, Ribbon);
        Light.ActiveSelf = isWin;
        Hero.Show(info.OwnHeroId);
        var figure = Hero.Object.Get<HeroFigure>()!;
        if (isWin) figure.PlayVictory();
        else figure.PlayDefeat();
        // A battle of 125 seconds is shown as 02:05.
        var (minutes, seconds) = TimeHelper.ToMinutesAndSeconds(info.BattleSeconds);
        BattleTimeText.Content = $"{minutes:00}:{seconds:00}";
        (DamageDealtText.Content, DamageReceivedText.Content) = (info.DamageDealt.Format(), info.DamageReceived.Format());
        // Equipment is turned into resources with the amount 1, so that one list can show both
        // kinds. Two pieces with the same id stay two entries.
        Rewards.ShowRewards(
            [.. result.FullReward.Resources, .. result.FullReward.Equipment.Select(piece => new Resource(ResourceType.Equipment, piece.Id, 1))], "×{0}");
        // The sign comes from isWin, so both changes are expected as amounts without direction.
        // With 12 for the player and 10 for the opponent, a victory shows +12 and -10, a defeat
        // -12 and +10.
        PlayerElo.ShowChange(info.OwnHeroId, result.OldElo, isWin ? result.EloChange : -result.EloChange, DataAccountPlayer.Account.Info.Name,
            NetworkController.ConnectionHandler!.PlayerId);
        // ArenaDuels.Opponent still has to be set when the result is shown, as the summary isn't
        // used for the id.
        EnemyElo.ShowChange(info.OpponentHeroId, info.OpponentElo, isWin ? -result.OpponentEloChange : result.OpponentEloChange, info.OpponentName,
            ArenaDuels.Opponent!.PlayerId);
        SeasonEndedNote.ActiveSelf = ManagerModeBase.Instance?.HasEventEnded == true;
        Buttons.Alpha = 0;
        Buttons.Interactable = false;
        After(Wait.RealSeconds(ButtonDelaySeconds), () =>
        {
            // Unlocked before the fade begins, so a click counts even while the buttons are still
            // appearing.
            Buttons.Interactable = true;
            Buttons.FadeTo(1, 0.3f).InRealTime();
        });
    }

    /// <summary>Returns to the arena screen. Ignores a back key that was still meant for the duel.</summary>
    public override void Close()
    {
        // Doesn't call the base method: the screen is left by returning to the hub, not by closing
        // the panel alone.
        if (Buttons.Interactable) ManagerModeBase.Instance?.ReturnToHub();
    }
}
