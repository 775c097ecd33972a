namespace Eightfold;

/// <summary>World selection of the campaign, with other battle modes.</summary>
public sealed class ModuleUIWorldMap : ModuleNonAnimatorPanel
{
    /// <summary>Width of the expanded world card, as a fraction of the total width.</summary>
    private const float Unfolded = 0.62f;

    private const float Gap = 30, UnfoldSeconds = 0.25f;

    private readonly List<HomeEntry> _modes = [];
    private readonly List<ChallengeElement> _challenges = [];
    private float[] _shares = [];
    private int _open;
    private float _width;

    [FromTemplate] private UiTransform Cards { get; set; } = null!;
    [FromTemplate] private ChapterElement[] ChapterElementList { get; set; } = [];

    /// <summary>Buttons of event lands. Only the first one whose event runs is shown.</summary>
    [FromTemplate] private SceneObject[] EventLands { get; set; } = [];

    [FromTemplate] private SceneObject HeroBoost { get; set; } = null!;
    [FromTemplate] private HeroLand[] Lands { get; set; } = [];
    [FromTemplate] private SceneObject Tabs { get; set; } = null!;
    [FromTemplate] private Toggle BtnStory { get; set; } = null!;
    [FromTemplate] private Toggle BtnHeroBoost { get; set; } = null!;

    /// <summary>Shows the heroes' lands instead of the campaign's worlds, if one of them is open.</summary>
    public void ShowHeroLands() => BtnHeroBoost.On |= Tabs.ActiveSelf;

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.GetAllInChildren(_modes, includeInactive: true);
        Object.GetAllInChildren(_challenges, includeInactive: true);
        BtnHeroBoost.Changed.Add(isChosen => (HeroBoost.ActiveSelf, Cards.Object.ActiveSelf) = (isChosen, !isChosen));
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        _open = CampaignHelper.ExpandFullStageId(MapLevelManager.Campaign.NextStage).World - 1;
        _shares = [.. ChapterElementList.Select((_, i) => i == _open ? 1f : 0)];
        for (var i = 0; i < ChapterElementList.Length; i++) ChapterElementList[i].Show(i + 1);
        foreach (var mode in _modes) mode.ShowLock();
        foreach (var challenge in _challenges) challenge.Show();
        foreach (var land in EventLands.Where(land => land.ActiveSelf).Skip(1)) land.ActiveSelf = false;
        foreach (var land in Lands) land.Show();
        Tabs.ActiveSelf = Array.Exists(Lands, land => land.IsOpen);
        // The tab with the heroes' lands stays selected when the player returns from one of them.
        BtnStory.On |= !IsBack || !Tabs.ActiveSelf;
        Lay();
    }

    protected override void OnEveryFrame()
    {
        var pointed = Array.FindIndex(ChapterElementList, card => card.IsPointedAt);
        if (pointed >= 0) _open = pointed;
        if (_shares.Length == 0 || _shares[_open] >= 1 && Cards.Size.X == _width) return;
        var step = World.Time.Delta / UnfoldSeconds;
        for (var i = 0; i < _shares.Length; i++) _shares[i] = Math.Clamp(_shares[i] + (i == _open ? step : -step), 0, 1);
        Lay();
    }

    private void Lay()
    {
        _width = Cards.Size.X;
        var (left, room) = (0f, _width - Gap * (ChapterElementList.Length - 1));
        var folded = (1 - Unfolded) / Math.Max(1, ChapterElementList.Length - 1);
        for (var i = 0; i < ChapterElementList.Length; i++)
        {
            var eased = _shares[i] * _shares[i] * (3 - 2 * _shares[i]);
            var width = room * float.Lerp(folded, Unfolded, eased);
            ChapterElementList[i].Lay(left, width, eased, isFirst: i == 0, isLast: i == ChapterElementList.Length - 1);
            left += width + Gap;
        }
    }
}
