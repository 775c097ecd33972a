using System.Numerics;

namespace Eightfold;

/// <summary>Screen of a hero's land or an event's land: its stages in a row, and a hero figure at the player's next stage.</summary>
public sealed class ModuleHeroBoostLandScreen : StageMapScreen
{
    private const float ScrollSeconds = 0.5f;

    private readonly List<FeatureButton> _buttons = [];

    /// <summary>Index of the stage that the view has scrolled to; -1 for none.</summary>
    private int _scrolledIndex = -1;

    /// <summary>Position of the hero figure on its rock, to the left of the stage.</summary>
    private static readonly Vector2 FigureOffset = new(-64, -84);

    /// <summary>Internal name of the land.</summary>
    public string LandName { get; set; } = "";

    /// <summary>World whose scenery is shown behind the stages.</summary>
    public string WorldName { get; set; } = "";

    public override Land Land => Land.ByName(LandName);

    protected override StageNode[] Nodes
    {
        get => field ??= [.. Stages.Select(stage => stage.Node)];
        set;
    }

    /// <summary>Scenery of the land.</summary>
    [FromTemplate] private ParallaxBackground View { get; set; } = null!;

    [FromTemplate] private ScrollView StageView { get; set; } = null!;

    /// <summary>One view for each stage, in order.</summary>
    [FromTemplate] private LandStageView[] Stages { get; set; } = [];

    [FromTemplate] private Skeleton Figure { get; set; } = null!;
    [FromTemplate] private Text ProgressText { get; set; } = null!;
    [FromTemplate] private Text LandTitle { get; set; } = null!;
    [FromTemplate] private Button BonusButton { get; set; } = null!;

    /// <summary>Red dot: a bonus reward can be claimed.</summary>
    [FromTemplate] private SceneObject BonusDot { get; set; } = null!;

    [FromTemplate] private Button PacksButton { get; set; } = null!;
    [FromTemplate] private Button ContinueButton { get; set; } = null!;
    [FromTemplate] private Text NextStage { get; set; } = null!;

    public void OpenBonus() => MainMenuCanvas.Open<ModuleHeroBoostBonusRewardPopup>(PanelType.HeroLandBonusRewards)?.Show(Land, WorldName);

    public void OpenPacks() => MainMenuCanvas.Open<LandPacksPopup>(PanelType.HeroLandPacks)?.Show(Land, WorldName);

    public void Continue() => NextStageNode?.Open();

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.GetAllInChildren(_buttons, includeInactive: true);
        StageView.Scrolled.Add(position => View.ScrollOffset = position.X);
        ShopSignals.Changed.Listen(this, () =>
        {
            if (IsOpened) ShowBonusAndPackButtons();
        });
    }

    protected override void OnActivated() => Every(1, CloseWhenEventEnds);

    protected override void OnShow()
    {
        View.Show(WorldName);
        foreach (var button in _buttons) button.UpdateVisibilityAndLock();
        _scrolledIndex = -1;
        base.OnShow();
        ShowBonusAndPackButtons();
    }

    protected internal override void OnAccountReloaded()
    {
        base.OnAccountReloaded();
        ShowBonusAndPackButtons();
    }

    protected override void ShowMapDetails(List<int> stages)
    {
        // After the last stage was completed, the figure stays there.
        var nextIndex = Math.Max(0, Math.Max(stages.IndexOf(Progress.NextStageId), stages.FindLastIndex(Progress.IsCompletedStage)));
        // On a map that is still locked, there is no hero.
        var isReached = NextStageNode is not null || stages.Exists(Progress.IsCompletedStage);
        Figure.Object.ActiveSelf = isReached;
        for (var i = 0; i < Stages.Length; i++)
        {
            Stages[i].Object.ActiveSelf = i < stages.Count;
            if (i < stages.Count) Stages[i].Show(Progress.IsCompletedStage(stages[i]), isWithHero: isReached && i == nextIndex, isLast: i == stages.Count - 1);
        }
        // The way ends as far behind the last stage as it begins before the first one.
        var lastStage = Stages[Math.Max(0, stages.Count - 1)];
        StageView.Content.Size = StageView.Content.Size with { X = lastStage.Rect.AnchoredPosition.X + Stages[0].Rect.AnchoredPosition.X };
        ProgressText.Content = UtilityGame.Format("land_place".Localize(), nextIndex + 1, stages.Count);
        LandTitle.Content = Land.Title.ToUpper();
        NextStage.Content = $"{"stage".Localize()} {MapId}–{nextIndex + 1}";
        ContinueButton.Object.ActiveSelf = NextStageNode is not null;
        ShowFigure(nextIndex);
    }

    /// <summary>Places the land's hero at the next stage. In a land without a hero, it's one of the player's own.</summary>
    private void ShowFigure(int nextIndex)
    {
        var heroId = Land.HeroId >= 0 ? Land.HeroId : DataAccountPlayer.PlayerHeroes?.GetFormation(Land.TeamMode).FirstOrDefault()?.HeroId ?? 0;
        Figure.Data = World.Assets.Get<SkeletonData>(HeroProfile.Of(heroId).NameKey);
        Figure.Play(0, "idle", loop: true);
        var stagePosition = Stages[nextIndex].Rect.AnchoredPosition;
        Figure.Object.Transform.SetParent(Stages[nextIndex].Transform, keepWorldPose: false);
        ((UiTransform)Figure.Transform).AnchoredPosition = FigureOffset;
        if (_scrolledIndex == nextIndex) return;
        _scrolledIndex = nextIndex;
        StageView.ScrollTo(new Vector2(Math.Clamp(stagePosition.X - StageView.Rect.Size.X / 2, 0, StageView.MaxPosition.X), 0), ScrollSeconds);
    }

    /// <summary>Closes the screen when the event that has opened the land is over.</summary>
    private void CloseWhenEventEnds()
    {
        if (!IsOpened || Land.IsAvailableNow(PlayerContext.Local)) return;
        CloseWithPopups();
        PopupManager.Instance.OpenNotification("not_have_any_event_active".Localize());
    }

    private void ShowBonusAndPackButtons()
    {
        BonusButton.Object.ActiveSelf = Land.HeroBonusRequest is not null;
        PacksButton.Object.ActiveSelf = Land.Shop is { } packs && packs.Packs.OnSale(PlayerContext.Local).Any();
        BonusDot.ActiveSelf = Land.ClaimableHeroBonusFor(PlayerContext.Local).Any();
    }
}
