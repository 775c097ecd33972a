namespace Eightfold;

/// <summary>
/// The player chooses whose weapons the chests bring more often. Until he has done so once, there is no way around it: his own heroes are proposed.
/// </summary>
public sealed class ModuleUIWishList : ModuleNonAnimatorPanel
{
    public override bool CanClose => PlayerContext.Local.Shop.WishListWeaponHeroes.Count > 0;

    /// <summary>One for each hero, in their order.</summary>
    [FromTemplate] private Toggle[] Heroes { get; set; } = [];

    [FromTemplate] private Text Number { get; set; } = null!;
    [FromTemplate] private Button ConfirmButton { get; set; } = null!;
    [FromTemplate] private SceneObject CloseButton { get; set; } = null!;

    private static int Most => Loaders.WishListSizeData.Get()!.Size;

    private List<int> Chosen => [.. Enumerable.Range(0, Heroes.Length).Where(hero => Heroes[hero].On)];

    /// <summary>Who fights for the player already, then those who can join him next.</summary>
    private IEnumerable<int> Proposal => DataAccountPlayer.PlayerHeroes!.GetAllOwnedHeroesId().Union(Enumerable.Range(0, Heroes.Length)).Take(Most);

    public void Confirm() => ChestHandler.Wish(Chosen);

    protected override void OnCreated()
    {
        foreach (var hero in Heroes) hero.Changed.Add(isOn => Choose(hero, isOn));
        ShopSignals.WishListSuccess.Listen(this, Close);
    }

    protected override void OnShow()
    {
        IEnumerable<int> wishes = CanClose ? PlayerContext.Local.Shop.WishListWeaponHeroes : Proposal;
        foreach (var hero in Heroes) hero.On = false;
        foreach (var hero in wishes) Heroes[hero].On = true;
        CloseButton.ActiveSelf = CanClose;
        ShowNumber();
    }

    private void Choose(Toggle hero, bool isOn)
    {
        if (isOn && Chosen.Count > Most)
        {
            hero.On = false;
            AndroidUtils.ShowToast("limit_selected".Localize());
        }
        ShowNumber();
    }

    private void ShowNumber()
    {
        var chosen = Chosen.Count;
        Number.Content = $"<color={(chosen < Most ? Ink.Bad : Ink.Good)}>{chosen}/{Most}</color>";
        ConfirmButton.Interactable = chosen == Most;
    }
}
