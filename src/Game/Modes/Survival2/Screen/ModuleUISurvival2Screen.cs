using System.Numerics;

namespace Eightfold;

/// <summary>
/// Screen of Survival 2, the survival mode with a predefined hero and buff cards. It has a scrolling row of banners,
/// one for each wave. Completed ones are grey, the next one is golden, and later ones are red.
/// </summary>
public sealed class ModuleUISurvival2Screen : UnanimatedPanel
{
    private const float ScrollSeconds = 0.5f;

    /// <summary>Distance between two banners, in pixels.</summary>
    private const float BannerSpacing = 282;

    /// <summary>Horizontal position of the next wave on the screen, as a fraction of the width.</summary>
    private const float NextWaveScreenFraction = 0.36f;

    private CellList<Survival2WaveBanner> _banners = null!;
    private int _shownStartWave;

    [FromTemplate] private ScrollView Scroller { get; set; } = null!;
    [FromTemplate] private Template ElementSample { get; set; } = null!;

    /// <summary>Scrolls left to the next wave's banner, if the banner is outside the view.</summary>
    [FromTemplate] private Button ScrollLeftButton { get; set; } = null!;

    /// <summary>Scrolls right to the next wave's banner, if the banner is outside the view.</summary>
    [FromTemplate] private Button ScrollRightButton { get; set; } = null!;

    [FromTemplate] private Button OwnCardsButton { get; set; } = null!;
    [FromTemplate] private Text CardCountTxt { get; set; } = null!;
    [FromTemplate] private Button RankingButton { get; set; } = null!;
    [FromTemplate] private Button RewardButton { get; set; } = null!;
    [FromTemplate] private SoundClip SurvivalBgAudioClip { get; set; } = null!;

    private static PlayerSurvival2? Run => DataAccountPlayer.PlayerSurvival2;

    /// <summary>Scroll position of the next wave's banner, in pixels.</summary>
    private float NextWaveBannerX => (Math.Min(Run!.StartWave, _banners.Cells.Count) - 1) * BannerSpacing;

    protected override void OnCreated()
    {
        _banners = new CellList<Survival2WaveBanner>(ElementSample, Scroller.Content);
        ScrollLeftButton.Clicked.Add(_ => ScrollToNextWave(ScrollSeconds));
        ScrollRightButton.Clicked.Add(_ => ScrollToNextWave(ScrollSeconds));
        OwnCardsButton.Clicked.Add(_ => MainMenuCanvas.Open<ModuleUISurvival2BuffCardList>(PanelType.Survival2BuffCardList)?.Show());
        RankingButton.Clicked.Add(_ => MainMenuCanvas.Open(PanelType.Survival2SeasonRankingPopup));
        RewardButton.Clicked.Add(_ =>
            MainMenuCanvas.Open<ModuleUISeasonReward>(PanelType.SeasonRewardPopup)?.InitData(AssetPaths.Survival2RankRewards.Get()!.Ranges));
        Scroller.Scrolled.Add(_ => ShowArrows());
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Survival2);
        SoundManager.Instance.PlayMusic(SurvivalBgAudioClip);
        ShowBanners();
        After(Wait.NextFrame, () => ScrollToNextWave(seconds: 0));
        // If the player left the game before choosing a card, the choice is offered again.
        if (Run is { OfferedWave: > 0 and var wave }) MainMenuCanvas.Open<ModuleUIChooseCard>(PanelType.BuffCardSelect)?.Show(wave, ShowBanners);
    }

    /// <summary>Updates the banners. The view stays where it is, unless the player's progress has changed.</summary>
    protected internal override void OnAccountReloaded()
    {
        var previousStartWave = _shownStartWave;
        ShowBanners();
        if (_shownStartWave != previousStartWave) ScrollToNextWave(ScrollSeconds);
    }

    private void ShowBanners()
    {
        if (Run is null) return;
        _shownStartWave = Run.StartWave;
        var rules = Survival2Tables.Current.Config;
        _banners.Show([.. Enumerable.Range(1, rules.WaveCount)], (banner, wave) => banner.Show(wave, rules.HasCardOffer(wave)));
        CardCountTxt.Content = $"{"buff_card_count".Localize()} {Run.ChosenCardIds.Count}";
        ShowArrows();
    }

    private void ScrollToNextWave(float seconds) => Scroller.ScrollTo(new Vector2(NextWaveBannerX - Scroller.Rect.Size.X * NextWaveScreenFraction, 0), seconds);

    /// <summary>Shows an arrow if the next wave is outside the view.</summary>
    private void ShowArrows()
    {
        var offset = NextWaveBannerX - Scroller.Position.X;
        ScrollLeftButton.Object.ActiveSelf = offset < -BannerSpacing;
        ScrollRightButton.Object.ActiveSelf = offset > Scroller.Rect.Size.X;
    }
}
