using System.Numerics;

namespace Eightfold;

/// <summary>A standard for each wave: won ones grey, the next golden with the hero beside it, the others red before the horde.</summary>
public sealed class ModuleUISurvival2Screen : ModuleNonAnimatorPanel
{
    private const float SecondsToHero = 0.5f;

    /// <summary>From one standard to the next.</summary>
    private const float StageWidth = 282;

    /// <summary>The hero stands in this part of the picture.</summary>
    private const float Spot = 0.36f;

    private CellList<Survival2StageElement> _stages = null!;

    [FromTemplate] private ScrollView Scroller { get; set; } = null!;
    [FromTemplate] private Template ElementSample { get; set; } = null!;

    /// <summary>Lead back to the hero, from the right and from the left of him.</summary>
    [FromTemplate] private Button PreviousBtn { get; set; } = null!;
    [FromTemplate] private Button NextBtn { get; set; } = null!;
    [FromTemplate] private Button CardSkillBtn { get; set; } = null!;
    [FromTemplate] private Text CardCountTxt { get; set; } = null!;
    [FromTemplate] private Button RankingBtn { get; set; } = null!;
    [FromTemplate] private Button RewardBtn { get; set; } = null!;
    [FromTemplate] private SoundClip SurvivalBgAudioClip { get; set; } = null!;

    private static PlayerSurvival2? Run => DataAccountPlayer.PlayerSurvival2;

    /// <summary>Where the standard of the next wave begins, from the edge of the first one on.</summary>
    private float Place => (Math.Min(Run!.StartWave, _stages.Cells.Count) - 1) * StageWidth;

    protected override void OnCreated()
    {
        _stages = new CellList<Survival2StageElement>(ElementSample, Scroller.Content);
        PreviousBtn.Clicked.Add(_ => GoToHero(SecondsToHero));
        NextBtn.Clicked.Add(_ => GoToHero(SecondsToHero));
        CardSkillBtn.Clicked.Add(_ => MainMenuCanvas.Open<ModuleUISurvival2BuffCardList>(MainMenuPanelType.Survival2BuffCardList)?.InitData());
        RankingBtn.Clicked.Add(_ => MainMenuCanvas.Open(MainMenuPanelType.Survival2SeasonRankingPopup));
        RewardBtn.Clicked.Add(_ =>
            MainMenuCanvas.Open<ModuleUISeasonReward>(MainMenuPanelType.SeasonRewardPopup)?.InitData(Loaders.Survival2RankReward.Get()!.Ranks));
        Scroller.Scrolled.Add(_ => ShowArrows());
        AccountSignals.GetDataPlayer.Listen(this, () =>
        {
            if (!IsOpened) return;
            ShowStages();
            GoToHero(SecondsToHero);
        }, PlayerDataType.SURVIVAL2);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Survival2);
        SoundManager.Instance.PlayAudioBGM(SurvivalBgAudioClip);
        ShowStages();
        After(Wait.NextFrame, () => GoToHero(seconds: 0));
        // Who was called away before he had chosen does it now.
        if (Run is { OfferedWave: > 0 and var wave }) MainMenuCanvas.Open<ModuleUIChooseCard>(MainMenuPanelType.ChooseCardPopup)?.InitData(wave, ShowStages);
    }

    private void ShowStages()
    {
        if (Run is null) return;
        var rules = Survival2DataCollection.Current.Config;
        _stages.Show([.. Enumerable.Range(1, rules.TotalWave)], (stage, wave) => stage.InitData(wave, rules.HasCard(wave)));
        CardCountTxt.Content = $"{"buff_card_count".Localize()} {Run.BuffCardMap.Count}";
        ShowArrows();
    }

    private void GoToHero(float seconds) => Scroller.ScrollTo(new Vector2(Place - Scroller.Rect.Size.X * Spot, 0), seconds);

    /// <summary>Where the hero isn't seen any more, they point to him.</summary>
    private void ShowArrows()
    {
        var place = Place - Scroller.Position.X;
        PreviousBtn.Object.ActiveSelf = place < -StageWidth;
        NextBtn.Object.ActiveSelf = place > Scroller.Rect.Size.X;
    }
}
