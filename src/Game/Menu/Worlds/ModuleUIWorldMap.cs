namespace Eightfold;

/// <summary>World selection of the campaign, with other battle modes.</summary>
public sealed class ModuleUIWorldMap : UnanimatedPanel
{
    /// <summary>Width of the expanded world card, as a fraction of the total width.</summary>
    private const float ExpandedWidthFraction = 0.62f;

    private const float CardSpacing = 30, ExpandSeconds = 0.25f;

    private readonly List<FeatureButton> _modeButtons = [];
    private readonly List<BattleModeInfo> _modeInfos = [];

    /// <summary>How far each world card is expanded, from 0 to 1.</summary>
    private float[] _expansion = [];
    private int _expandedCard;
    private float _lastWidth;

    [FromTemplate] private UiTransform Cards { get; set; } = null!;
    [FromTemplate] private WorldCard[] WorldCards { get; set; } = [];

    /// <summary>Buttons of event lands. Only the first one whose event runs is shown.</summary>
    [FromTemplate] private SceneObject[] EventLands { get; set; } = [];

    [FromTemplate] private SceneObject HeroLands { get; set; } = null!;
    [FromTemplate] private HeroLandButton[] HeroLandButtons { get; set; } = [];
    [FromTemplate] private SceneObject TabBar { get; set; } = null!;
    [FromTemplate] private Toggle CampaignTab { get; set; } = null!;
    [FromTemplate] private Toggle HeroLandsTab { get; set; } = null!;

    /// <summary>Shows the heroes' lands instead of the campaign's worlds, if one of them is open.</summary>
    public void ShowHeroLands() => HeroLandsTab.On |= TabBar.ActiveSelf;

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.GetAllInChildren(_modeButtons, includeInactive: true);
        Object.GetAllInChildren(_modeInfos, includeInactive: true);
        HeroLandsTab.Changed.Add(isChosen => (HeroLands.ActiveSelf, Cards.Object.ActiveSelf) = (isChosen, !isChosen));
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        _expandedCard = CampaignHelper.ExpandFullStageId(MapLevelManager.Campaign.NextStageId).World - 1;
        _expansion = [.. WorldCards.Select((_, i) => i == _expandedCard ? 1f : 0)];
        Refresh();
        // The tab with the heroes' lands stays selected when the player returns from one of them.
        CampaignTab.On |= !IsReturning;
        LayOutCards();
    }

    protected internal override void OnAccountReloaded() => Refresh();

    protected override void OnEveryFrame()
    {
        var hoveredCard = Array.FindIndex(WorldCards, card => card.IsPointedAt);
        if (hoveredCard >= 0) _expandedCard = hoveredCard;
        if (_expansion.Length == 0 || _expansion[_expandedCard] >= 1 && Cards.Size.X == _lastWidth) return;
        var step = World.Time.Delta / ExpandSeconds;
        for (var i = 0; i < _expansion.Length; i++) _expansion[i] = Math.Clamp(_expansion[i] + (i == _expandedCard ? step : -step), 0, 1);
        LayOutCards();
    }

    private void Refresh()
    {
        for (var i = 0; i < WorldCards.Length; i++) WorldCards[i].Show(i + 1);
        foreach (var modeButton in _modeButtons) modeButton.UpdateVisibilityAndLock();
        foreach (var modeInfo in _modeInfos) modeInfo.Show();
        foreach (var land in EventLands.Where(land => land.ActiveSelf).Skip(1)) land.ActiveSelf = false;
        foreach (var land in HeroLandButtons) land.Show();
        TabBar.ActiveSelf = Array.Exists(HeroLandButtons, land => land.IsOpen);
        CampaignTab.On |= !TabBar.ActiveSelf;
    }

    private void LayOutCards()
    {
        _lastWidth = Cards.Size.X;
        var (x, cardsWidth) = (0f, _lastWidth - CardSpacing * (WorldCards.Length - 1));
        var collapsedFraction = (1 - ExpandedWidthFraction) / Math.Max(1, WorldCards.Length - 1);
        for (var i = 0; i < WorldCards.Length; i++)
        {
            var eased = _expansion[i] * _expansion[i] * (3 - 2 * _expansion[i]);
            var width = cardsWidth * float.Lerp(collapsedFraction, ExpandedWidthFraction, eased);
            WorldCards[i].SetLayout(x, width, eased, isFirst: i == 0, isLast: i == WorldCards.Length - 1);
            x += width + CardSpacing;
        }
    }
}
