namespace Eightfold;

/// <summary>
/// Screen where the player chooses the heroes whose weapons appear more often in chests. It can't be closed before the
/// first choice is saved. The player's own heroes are preselected.
/// </summary>
public sealed class ModuleUIWishList : UnanimatedPanel
{
    public override bool CanClose => PlayerContext.Local.Shop.WishListHeroes.Count > 0;

    /// <summary>One toggle for each hero, in the order of their ids.</summary>
    [FromTemplate] private Toggle[] Heroes { get; set; } = [];

    [FromTemplate] private Text SelectionCount { get; set; } = null!;
    [FromTemplate] private Button ConfirmButton { get; set; } = null!;
    [FromTemplate] private SceneObject CloseButton { get; set; } = null!;

    private static int MaxHeroes => AssetPaths.WishListSizeData.Get()!.MaxHeroes;

    private List<int> SelectedHeroIds => [.. Enumerable.Range(0, Heroes.Length).Where(hero => Heroes[hero].On)];

    /// <summary>Initial selection: the player's own heroes, then the next ones by id.</summary>
    private IEnumerable<int> DefaultSelection =>
        DataAccountPlayer.PlayerHeroes!.GetOwnedHeroIds().Union(Enumerable.Range(0, Heroes.Length)).Take(MaxHeroes);

    public void Confirm() => ChestHandler.SaveWishList(SelectedHeroIds);

    protected override void OnCreated()
    {
        foreach (var hero in Heroes) hero.Changed.Add(isOn => OnHeroToggled(hero, isOn));
        ShopSignals.WishListSaved.Listen(this, Close);
    }

    protected override void OnShow()
    {
        IEnumerable<int> wishes = CanClose ? PlayerContext.Local.Shop.WishListHeroes : DefaultSelection;
        foreach (var hero in Heroes) hero.On = false;
        foreach (var hero in wishes) Heroes[hero].On = true;
        CloseButton.ActiveSelf = CanClose;
        ShowSelectionCount();
    }

    private void OnHeroToggled(Toggle hero, bool isOn)
    {
        if (isOn && SelectedHeroIds.Count > MaxHeroes)
        {
            hero.On = false;
            Toasts.Show("limit_selected".Localize());
        }
        ShowSelectionCount();
    }

    private void ShowSelectionCount()
    {
        var chosen = SelectedHeroIds.Count;
        SelectionCount.Content = $"<color={(chosen < MaxHeroes ? TextColors.Bad : TextColors.Good)}>{chosen}/{MaxHeroes}</color>";
        ConfirmButton.Interactable = chosen == MaxHeroes;
    }
}
