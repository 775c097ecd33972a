namespace Eightfold;

/// <summary>Popup that selects gear or runes from the bag for the hungry chest. It closes when all slots are filled.</summary>
public sealed class ModuleUIScrapPicker : AnimatorUGUIPanel
{
    private CellList<ModuleItemAccessory> _things = null!;
    private List<ICellViewInventoryData> _chosen = [];
    private ScrapOffer _offer = null!;

    [FromTemplate] private Template ThingTemplate { get; set; } = null!;
    [FromTemplate] private Transform Things { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private SceneObject Nothing { get; set; } = null!;

    /// <param name="chosen">Items in the slots. The popup adds the selected ones to this list.</param>
    public void Show(ScrapOffer offer, List<ICellViewInventoryData> chosen)
    {
        (_offer, _chosen) = (offer, chosen);
        Description.Content = offer.Description.Localize();
        Refresh();
        if (LiveEvents.HungryChest.Now is { } now) WithdrawAt(now.Run.EndTime);
    }

    protected override void OnCreated() =>
        _things = new CellList<ModuleItemAccessory>(ThingTemplate, Things, cell => cell.SetOnClick(pressed => Choose(pressed.DataOfView)));

    private void Refresh()
    {
        var (bag, rules) = (PlayerContext.Local.Account.Bag, PlayerContext.Local.Rules);
        List<ICellViewInventoryData> things = _offer.IsRune
            ? [.. bag.Runes.Where(rune => _offer.IsWanted(rules.Find(TypeResources.Rune, rune.Key)?.Rarity ?? RarityType.None))
                .Select(rune => new Resource(TypeResources.Rune, rune.Key, rune.Value - _chosen.Count(thing => thing.GetId() == rune.Key)))
                .Where(rune => rune.Value > 0).OrderBy(rune => rune.Id).Select(rune => (ICellViewInventoryData)rune)]
            : [.. bag.Equipments.Where(piece => _offer.IsWanted(rules.RarityOf(piece)) && !_chosen.Contains(piece))
                .OrderBy(piece => piece.IsLock).ThenBy(piece => piece.Level)];
        _things.Show(things, (cell, thing) => cell.LoadItem(thing));
        Nothing.ActiveSelf = things.Count == 0;
    }

    private void Choose(ICellViewInventoryData? thing)
    {
        if (thing is null) return;
        if (thing is PlayerEquipment { IsLock: true })
        {
            AndroidUtils.ShowToast("cannot_select_lock".Localize());
            return;
        }
        _chosen.Add(thing is PlayerEquipment ? thing : new Resource(TypeResources.Rune, thing.GetId(), 1));
        ShopSignals.Changed.Post();
        if (_chosen.Count >= _offer.ItemCount) Close();
        else Refresh();
    }
}
