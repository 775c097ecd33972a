namespace Eightfold;

/// <summary>Popup where the player chooses the items of a pack. Nothing changes until he confirms.</summary>
public sealed class ModuleUIPackChooser : AnimatorUGUIPanel
{
    private readonly List<int> _chosen = [];
    private CellList<PackThing> _things = null!;
    private CellList<PackThing> _costumes = null!;
    private CellList<FreePlace> _places = null!;
    private PurchaseFamily _family = null!;
    private PurchasePack _pack = null!;

    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;

    /// <summary>Costumes are worn by their heroes, and use the whole popup.</summary>
    [FromTemplate] private Template CostumeTemplate { get; set; } = null!;

    [FromTemplate] private Transform Costumes { get; set; } = null!;

    /// <summary>Other items are listed above the image of the pack.</summary>
    [FromTemplate] private Template ThingTemplate { get; set; } = null!;

    [FromTemplate] private Transform Things { get; set; } = null!;
    [FromTemplate] private SceneObject Pack { get; set; } = null!;
    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private TweenAnimation Hop { get; set; } = null!;
    [FromTemplate] private Template PlaceTemplate { get; set; } = null!;
    [FromTemplate] private Transform Places { get; set; } = null!;
    [FromTemplate] private PriceButton ConfirmButton { get; set; } = null!;

    private bool IsFull => _chosen.Count == _pack.SelectionCount;

    /// <param name="picture">Image of the pack; null for none.</param>
    internal static void Open(PurchaseFamily family, PurchasePack pack, Sprite? picture) =>
        MainMenuCanvas.Open<ModuleUIPackChooser>(MainMenuPanelType.CustomPackChoose)?.Show(family, pack, picture);

    protected override void OnCreated()
    {
        _things = new CellList<PackThing>(ThingTemplate, Things, made: thing => thing.Pressed = Press);
        _costumes = new CellList<PackThing>(CostumeTemplate, Costumes, made: thing => thing.Pressed = Press);
        _places = new CellList<FreePlace>(PlaceTemplate, Places);
        ConfirmButton.Clicked.Add(_ => Confirm());
    }

    private void Show(PurchaseFamily family, PurchasePack pack, Sprite? picture)
    {
        (_family, _pack) = (family, pack);
        _chosen.Clear();
        var areCostumes = pack.SelectableItems.TrueForAll(thing => thing.Type == TypeResources.Costume);
        (Pack.ActiveSelf, Picture.Sprite) = (!areCostumes, picture?.Enlarged(2));
        PackName.Content = pack.PackName.Localize();
        Title.Content = (areCostumes ? "choose_costume" : pack.SelectionCount == 1 ? "choose_one" : "choose_two").Localize();
        (areCostumes ? _things : _costumes).HideAll();
        Refresh();
        if (family.Packs.EndTimeOf(pack, PlayerContext.Local) is { } end) WithdrawAt(end);
    }

    private void Press(int number)
    {
        if (_chosen.Remove(number)) { }
        else if (PlayerContext.Local.Owns(_pack.SelectableItems[number - 1])) AndroidUtils.ShowToast("you_owned_this_costume".Localize());
        else if (IsFull) AndroidUtils.ShowToast("limit_selected".Localize());
        else
        {
            _chosen.Add(number);
            if (Pack.ActiveSelf) Hop.Play();
        }
        Refresh();
    }

    private void Refresh()
    {
        var player = PlayerContext.Local;
        (Pack.ActiveSelf ? _things : _costumes).Show([.. _pack.SelectableItems.Index()], (cell, thing) =>
            cell.Show(thing.Index + 1, thing.Item, _chosen.Contains(thing.Index + 1), player.Owns(thing.Item)));
        _places.Show(FreePlace.Of(_pack, _chosen.ConvertAll(number => _pack.SelectableItems[number - 1])), (place, thing) => place.Show(thing));
        Count.Content = $"{_chosen.Count}/{_pack.SelectionCount}";
        Count.Color = IsFull ? Ink.Good : Ink.Bad;
        ConfirmButton.Show("confirm".Localize(), null, isOn: true, isGold: IsFull);
    }

    private void Confirm()
    {
        if (!IsFull) AndroidUtils.ShowToast("not_enough_select".Localize());
        else ShopHandler.Fill(_family, _pack, [.. _chosen], filled: Close, refused: Refresh);
    }
}
