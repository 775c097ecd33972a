/*
 * Show remembers the land and draws the scenery, and Refresh rebuilds everything that depends on
 * the account: the figure, level, buttons and list of rewards. Refresh runs again after a claim, a
 * purchase, a shop change or an account reload, so no other method has to adjust single controls
 * to the new state. Whether the player has the hero decides between the claim button with
 * experience and the button that leads to the hero. Each row is drawn by a
 * ModuleHeroBoostBonusRewardItem from its step, state and ownership.
 */
namespace Eightfold;

/// <summary>
/// Popup with bonus rewards for completing a land's stages with the land's own hero. Only players who have this hero
/// can claim them.
/// </summary>
public sealed class ModuleHeroBoostBonusRewardPopup : AnimatedPanel
{
    private static readonly Color NotOwnedColor = Color.Hex("#FFFFFF60");

    private CellList<ModuleHeroBoostBonusRewardItem> _items = null!;
    private Land _land = null!;
    /// <summary>
    /// Kept only to hand it on to the packs popup, which shows the same scenery.
    /// </summary>
    private string _worldName = "";

    /// <summary>Scenery of the land.</summary>
    [FromTemplate] private ParallaxBackground View { get; set; } = null!;

    [FromTemplate] private UiHeroFigure Figure { get; set; } = null!;

    /// <summary>Skeleton of the hero figure, faded if the player doesn't have the hero.</summary>
    [FromTemplate] private Skeleton FigureSkeleton { get; set; } = null!;

    [FromTemplate] private Text LandTitle { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;

    /// <summary>The hero's progress to the next level.</summary>
    [FromTemplate] private SceneObject Experience { get; set; } = null!;

    [FromTemplate] private ProgressBar Bar { get; set; } = null!;
    [FromTemplate] private Text Progress { get; set; } = null!;
    [FromTemplate] private Template ItemTemplate { get; set; } = null!;
    [FromTemplate] private Transform Items { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    /// <summary>Button that leads to where the hero is sold. Shown if the player doesn't have the hero.</summary>
    [FromTemplate] private Button GetHeroButton { get; set; } = null!;

    [FromTemplate] private Text GetHeroLabel { get; set; } = null!;

    public void Show(Land land, string worldName)
    {
        (_land, _worldName) = (land, worldName);
        View.Show(worldName);
        Refresh();
    }

    public void Claim()
    {
        // Disabled before the request so that a second click can't send another one while the
        // answer is pending. Both outcomes call Refresh, which enables the button again if
        // something is still claimable.
        ClaimButton.Interactable = false;
        CampaignHandler.ClaimBonusReward(_land, claimed: Refresh, refused: Refresh);
    }

    /// <summary>Opens the packs of the land if they contain the hero, otherwise the hero's page.</summary>
    public void GetHero()
    {
        // A pack counts only if it is on sale for this player and its rewards include this very
        // hero; packs with other heroes or only items lead to the hero page instead.
        if (_land.Shop!.Packs.OnSale(PlayerContext.Local).Any(pack => pack.Rewards.Exists(item => item.Type == ResourceType.Hero && item.Id == _land.HeroId)))
            MainMenuCanvas.Open<LandPacksPopup>(PanelType.HeroLandPacks)?.Show(_land, _worldName);
        else HubNavigation.Navigate(HubRequest.OpenRudevavHeroPage, _land.HeroId);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _items = new CellList<ModuleHeroBoostBonusRewardItem>(ItemTemplate, Items);
        SignalBase.Listen(this, () =>
        {
            if (IsOpened) Refresh();
        }, ShopSignals.Bought, ShopSignals.Changed);
    }

    protected internal override void OnAccountReloaded() => Refresh();

    private void Refresh()
    {
        // A null hero means that the player doesn't have it, and the rest of the method relies on
        // that.
        var (player, hero) = (PlayerContext.Local, DataAccountPlayer.PlayerHeroes?.GetPlayerHero(_land.HeroId));
        Figure.Show(_land.HeroId);
        FigureSkeleton.Color = hero is null ? NotOwnedColor : Color.White;
        LandTitle.Content = _land.Title;
        var heroName = HeroProfile.Of(_land.HeroId).GetLocalizedName();
        HeroName.Content = heroName.ToUpper();
        GetHeroLabel.Content = UtilityGame.Format("get_hero".Localize(), heroName);
        Experience.ActiveSelf = ClaimButton.Object.ActiveSelf = hero is not null;
        GetHeroButton.Object.ActiveSelf = hero is null;
        Level.Content = hero is null ? "land_hero_missing".Localize() : $"{"level".Localize()} {hero.Level}";
        // The bar and progress text are left untouched without a hero, as there is no level to
        // read.
        if (hero is not null)
        {
            var neededExp = HeroLevelConfig.Of(hero.HeroId).GetLevelStats(hero.Level).ExpToNextLevel;
            Bar.SetInstantly(HeroLevelConfig.GetLevelProgress(hero));
            Progress.Content = hero.IsFullyLevelled ? TextKeys.MAX.Localize() : $"{hero.Exp.Format()} / {neededExp.Format()}";
        }
        // Set on every refresh, which also undoes the lock from Claim.
        ClaimButton.Interactable = _land.ClaimableHeroBonusFor(player).Any();
        // A land without player data yet shows its steps as not reached.
        _items.Show(_land.HeroBonusFor(player), (item, step) =>
            item.Show(step, _land.Player?.HeroBonusStateOf(step.Id) ?? StepState.NotReached, isOwned: hero is not null));
    }
}

/// <summary>Stage of a land with its bonus reward.</summary>
public sealed class ModuleHeroBoostBonusRewardItem : SceneComponent
{
    [FromTemplate] private Text StageTxt { get; set; } = null!;
    [FromTemplate] private ModuleItemReward ModuleItemReward { get; set; } = null!;

    /// <summary>Red dot: the reward can be claimed.</summary>
    [FromTemplate] private SceneObject ClaimableDot { get; set; } = null!;

    [FromTemplate] private UiGroup RewardGroup { get; set; } = null!;

    internal void Show(RewardStep step, StepState state, bool isOwned)
    {
        // A reached step isn't ready without the hero, so it gets neither the gold text nor the
        // dot.
        var isReady = isOwned && state == StepState.Ready;
        StageTxt.Content = $"{"stage".Localize()} {CampaignHelper.ExpandFullStageId(step.Id).StageId}";
        StageTxt.Color = isReady ? TextColors.Gold : TextColors.Secondary;
        // Shows the first reward only, so a step needs at least one; an empty list would throw.
        ModuleItemReward.InitData(step.Rewards[0], "{0}", state == StepState.Claimed);
        ClaimableDot.ActiveSelf = isReady;
        // Ready and claimed rewards are opaque. Steps not reached, and steps that are ready but
        // lack the hero, are faded to 0.55.
        RewardGroup.Alpha = isReady || state == StepState.Claimed ? 1 : 0.55f;
    }

    protected override void OnCreated() => ModuleItemReward.SetOnClick(item => RewardDetails.ShowDetailOfCell(item));
}
