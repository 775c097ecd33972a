namespace Eightfold;

/// <summary>Pet screen: a hero with the assigned pet, and tabs for the other pets, for food and eggs, and for a gallery of all kinds.</summary>
public sealed class ModuleUIPetInventoryScreen : ModuleNonAnimatorPanel
{
    /// <summary>Horizontal position of the pet, with and without a hero beside it, as a fraction of the screen.</summary>
    private const float Beside = 0.455f, Alone = 0.33f;

    private ICellViewInventoryData? _chosen;
    private int _heroId;

    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPet Pet { get; set; } = null!;

    /// <summary>The hero's name, and buttons that switch to another hero.</summary>
    [FromTemplate] private SceneObject Who { get; set; } = null!;

    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Button NextHero { get; set; } = null!;
    [FromTemplate] private Button BackHero { get; set; } = null!;
    [FromTemplate] private PetCard Card { get; set; } = null!;
    [FromTemplate] private PetActions Actions { get; set; } = null!;

    /// <summary>Controls that are only shown in the gallery.</summary>
    [FromTemplate] private SceneObject Book { get; set; } = null!;

    /// <summary>Shows the adult form of a gallery pet.</summary>
    [FromTemplate] private Toggle Grown { get; set; } = null!;

    /// <summary>Message that the hero has no pet.</summary>
    [FromTemplate] private SceneObject Lonely { get; set; } = null!;
    [FromTemplate] private Text LonelyText { get; set; } = null!;

    /// <summary>Details of the selected eggs or food.</summary>
    [FromTemplate] private PetLarder Larder { get; set; } = null!;

    [FromTemplate] private PetCollectionView Collection { get; set; } = null!;
    [FromTemplate] private SaleBoard SaleBoard { get; set; } = null!;
    [FromTemplate] private Appearance Sale { get; set; } = null!;
    [FromTemplate] private SceneObject Usual { get; set; } = null!;
    [FromTemplate] private SceneObject Selling { get; set; } = null!;

    private static List<PlayerHero> Heroes => DataAccountPlayer.Own.Heroes.Heroes;

    private PlayerHero Shown => DataAccountPlayer.Own.Heroes.GetPlayerHero(_heroId)!;

    private bool IsSelling => Sale.Object.ActiveSelf && !Sale.IsHiding;

    /// <summary>Ends the sale or deselects the pet, if possible. Otherwise closes the screen.</summary>
    public override void Close()
    {
        if (IsSelling) EndSale();
        else if (Collection.Tab == PetInventoryTab.Pet && _chosen is not null) Choose(null);
        else base.Close();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void BeginSale()
    {
        Choose(null);
        SaleBoard.Clear();
        (Sale.Object.ActiveSelf, Usual.ActiveSelf, Selling.ActiveSelf) = (true, false, true);
        Collection.Taken = SaleBoard.Taken;
        Refresh();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void EndSale()
    {
        Sale.Hide();
        Collection.Taken = null;
        (Usual.ActiveSelf, Selling.ActiveSelf) = (true, false);
        Refresh();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void AddWeakest() => SaleBoard.AddWeakest();

    /// <summary>Click handler: buys more pet slots. The price rises with each purchase.</summary>
    public void Enlarge()
    {
        var deal = PetCare.Enlarge(DataAccountPlayer.Own, DataAccountPlayer.Rules);
        if (!deal.IsPossible)
        {
            AndroidUtils.ShowToast("pets_room_is_largest".Localize());
            return;
        }
        var price = deal.Costs[0];
        PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format("ask_more_pets".Localize(), CurrencyTexts.Count((int)price.MoneyType, price.Value)), () =>
            {
                if (ResourcesUtil.Instance.IsEnough(price)) PetHandler.UpgradePetInventorySlot();
                else PopupManager_uGUI.Instance.ShowLogicCode(LogicCode.NOT_ENOUGH_RESOURCES);
            }, isYesNo: true);
    }

    /// <summary>Click handler, set in the template.</summary>
    public void OpenShop() => ModuleUIShop.Open(ShopTab.PET_TAB_IAP);

    protected override void OnCreated()
    {
        Collection.Pressed = thing =>
        {
            if (IsSelling) SaleBoard.Add(thing);
            else Choose(thing);
        };
        Collection.TabChanged = () =>
        {
            // Food and eggs can't be sold.
            if (IsSelling) EndSale();
            Choose(Collection.Tab == PetInventoryTab.Pet ? null : Collection.First);
        };
        SaleBoard.Changed = () => Collection.Show();
        NextHero.Clicked.Add(_ => Turn(1));
        BackHero.Clicked.Add(_ => Turn(-1));
        Grown.Changed.Add(_ =>
        {
            if (Collection.Tab == PetInventoryTab.Gallery) ShowChosen();
        });
        PetSignals.PetEquipSuccess.Listen(this, () => Choose(null));
        AnySignal.Listen(this, Refresh, PetSignals.PetUnEquipSuccess, PetSignals.PetUpgradeSuccess, PetSignals.PetInventoryUpgradeSlotSuccess,
            PetSignals.PetThingsSellSuccess);
        PetSignals.PetEggOpenSuccess.Listen(this, MeetNewcomer);
        AccountSignals.GetDataPlayer.Listen(this, Refresh, PlayerDataType.PET_COLLECTION);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        (Sale.Object.ActiveSelf, Usual.ActiveSelf, Selling.ActiveSelf, Collection.Taken) = (false, true, false, null);
        if (DataAccountPlayer.Own.Heroes.GetPlayerHero(_heroId) is null || _chosen is null && !IsBack) _heroId = DataAccountPlayer.Own.Heroes.SelectedHero;
        Refresh();
    }

    /// <summary>After the last egg was hatched, selects the newest pet.</summary>
    private void MeetNewcomer()
    {
        if (!IsOpened) return;
        if (Collection.First is null)
        {
            Collection.Open(PetInventoryTab.Pet);
            _chosen = DataAccountPlayer.Own.Pets.AllPets.MaxBy(pet => pet.UId);
        }
        Refresh();
    }

    private void Turn(int step)
    {
        _heroId = Heroes[(Heroes.IndexOf(Shown) + step + Heroes.Count) % Heroes.Count].HeroId;
        Choose(null);
    }

    private void Choose(ICellViewInventoryData? thing)
    {
        _chosen = thing;
        Refresh();
    }

    /// <summary>Updates the screen. The selected item may have been sold, eaten or hatched.</summary>
    private void Refresh()
    {
        if (!IsOpened) return;
        _chosen = _chosen switch
        {
            Pet { UId: > 0 } pet => DataAccountPlayer.Own.Pets.AllPets.Find(other => other.UId == pet.UId),
            Resource thing => DataAccountPlayer.Own.Pets.GetCount(thing.Type, thing.Id) is > 0 and var count
                ? new Resource(thing.Type, thing.Id, count)
                : Collection.First,
            _ => _chosen,
        };
        Collection.Chosen = _chosen;
        Collection.Show();
        ShowChosen();
    }

    private void ShowChosen()
    {
        var (tab, hero) = (Collection.Tab, Shown);
        var isBook = tab == PetInventoryTab.Gallery;
        var pet = isBook ? Read(_chosen as Pet) : _chosen as Pet ?? (tab == PetInventoryTab.Pet ? hero.GetFirstPet() : null);
        Who.ActiveSelf = Hero.Object.ActiveSelf = tab == PetInventoryTab.Pet;
        if (tab == PetInventoryTab.Pet) ShowHero(hero);
        Pet.Object.ActiveSelf = Card.Object.ActiveSelf = pet is not null;
        Book.ActiveSelf = isBook;
        Actions.Object.ActiveSelf = pet is not null && !isBook && !IsSelling;
        Lonely.ActiveSelf = tab == PetInventoryTab.Pet && pet is null;
        Larder.Object.ActiveSelf = _chosen is Resource;
        if (_chosen is Resource thing) Larder.Show(thing, hero);
        if (pet is null) return;
        Pet.Rect.AnchorMin = Pet.Rect.AnchorMin with { X = isBook ? Alone : Beside };
        Pet.Rect.AnchorMax = Pet.Rect.AnchorMax with { X = isBook ? Alone : Beside };
        Pet.Show(pet);
        var isWorn = hero.Pets.Contains(pet);
        Card.Show(pet, isWorn ? hero : null);
        Actions.Show(pet, hero, isWorn);
    }

    private void ShowHero(PlayerHero hero)
    {
        Hero.Show(hero.HeroId);
        var name = HeroBannerInfo.Of(hero.HeroId).GetHeroNameLocalized();
        (HeroName.Content, LonelyText.Content) = (name, UtilityGame.Format("nobody_follows".Localize(), name));
        NextHero.Object.ActiveSelf = BackHero.Object.ActiveSelf = Heroes.Count > 1;
    }

    /// <summary>Creates a sample of a gallery pet, newly hatched or adult.</summary>
    private Pet? Read(Pet? kind)
    {
        if (kind is null) return null;
        var read = SkinGraphicUIPet.Young(kind.PetId);
        if (Grown.On) read.Level = ItemRecords.Find(TypeResources.Pet, kind.PetId)!.AdultLevel;
        return read;
    }
}
