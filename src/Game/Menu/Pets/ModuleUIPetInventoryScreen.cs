namespace Eightfold;

/// <summary>Pet screen: a hero with the assigned pet, and tabs for the other pets, for food and eggs, and for a gallery of all kinds.</summary>
public sealed class ModuleUIPetInventoryScreen : UnanimatedPanel, IHubDestination
{
    /// <summary>Horizontal position of the pet, with and without a hero beside it, as a fraction of the screen.</summary>
    private const float PetXBesideHero = 0.455f, PetXAlone = 0.33f;

    private IInventoryEntry? _selected;
    private int _heroId;

    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;
    [FromTemplate] private PetFigure Pet { get; set; } = null!;

    /// <summary>The hero's name, and buttons that switch to another hero.</summary>
    [FromTemplate] private SceneObject HeroSelector { get; set; } = null!;

    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Button NextHeroButton { get; set; } = null!;
    [FromTemplate] private Button PreviousHeroButton { get; set; } = null!;
    [FromTemplate] private PetCard Card { get; set; } = null!;
    [FromTemplate] private PetActions Actions { get; set; } = null!;

    /// <summary>Controls that are only shown in the gallery.</summary>
    [FromTemplate] private SceneObject GalleryControls { get; set; } = null!;

    /// <summary>Toggle that shows the adult form of a gallery pet.</summary>
    [FromTemplate] private Toggle AdultToggle { get; set; } = null!;

    /// <summary>Message that the hero has no pet.</summary>
    [FromTemplate] private SceneObject NoPetMessage { get; set; } = null!;
    [FromTemplate] private Text NoPetText { get; set; } = null!;

    /// <summary>Details of the selected eggs or food.</summary>
    [FromTemplate] private PetItemPanel ItemPanel { get; set; } = null!;

    [FromTemplate] private PetCollectionView Collection { get; set; } = null!;
    [FromTemplate] private SalePanel SaleItems { get; set; } = null!;
    [FromTemplate] private ShowHideAnimation SaleAnimation { get; set; } = null!;
    [FromTemplate] private SceneObject DefaultButtons { get; set; } = null!;
    [FromTemplate] private SceneObject SaleButtons { get; set; } = null!;

    private static List<PlayerHero> Heroes => DataAccountPlayer.Account.Heroes.Heroes;

    private PlayerHero ShownHero => DataAccountPlayer.Account.Heroes.GetPlayerHero(_heroId)!;

    private bool IsSelling => Collection.AmountInSale is not null;

    /// <summary>Shows the pets of a hero, if one is given; otherwise those of the player's main hero.</summary>
    public void OnOpened(HubRequest request, object? data)
    {
        if (data is PlayerHero hero) ShowPetsOf(hero);
    }

    /// <summary>Ends the sale or deselects the pet, if possible. Otherwise closes the screen.</summary>
    public override void Close()
    {
        if (IsSelling) EndSale();
        else if (Collection.Tab == PetInventoryTab.Pet && _selected is not null) Select(null);
        else base.Close();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void BeginSale()
    {
        Select(null);
        SaleItems.Clear();
        SaleAnimation.Open();
        (DefaultButtons.ActiveSelf, SaleButtons.ActiveSelf) = (false, true);
        Collection.AmountInSale = SaleItems.AmountOf;
        Refresh();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void EndSale()
    {
        SaleAnimation.Hide();
        Collection.AmountInSale = null;
        (DefaultButtons.ActiveSelf, SaleButtons.ActiveSelf) = (true, false);
        Refresh();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void AddWeakest() => SaleItems.AddWeakest();

    /// <summary>Click handler: buys more pet slots. The price rises with each purchase.</summary>
    public void Enlarge() => SpendingPrompt.OfferSlots(
        PetCare.Enlarge(DataAccountPlayer.Account, DataAccountPlayer.Rules), "ask_more_pets", "pets_room_is_largest", PetHandler.UpgradePetInventorySlot);

    /// <summary>Click handler, set in the template.</summary>
    public void OpenShop() => ModuleUIShop.Open(ShopTab.PET_TAB_IAP);

    protected override void OnCreated()
    {
        Collection.Pressed = item =>
        {
            if (IsSelling) SaleItems.Add(item);
            else Select(item);
        };
        Collection.TabChanged = () =>
        {
            // Food and eggs can't be sold.
            if (IsSelling) EndSale();
            Select(Collection.Tab == PetInventoryTab.Pet ? null : Collection.FirstItem);
        };
        SaleItems.Changed = () => Collection.Show();
        NextHeroButton.Clicked.Add(_ => SwitchHero(1));
        PreviousHeroButton.Clicked.Add(_ => SwitchHero(-1));
        AdultToggle.Changed.Add(_ =>
        {
            if (Collection.Tab == PetInventoryTab.Gallery) ShowSelected();
        });
        PetSignals.PetAssigned.Listen(this, () => Select(null));
        SignalBase.Listen(this, Refresh, PetSignals.PetUnassigned, PetSignals.PetFed, PetSignals.PetCapacityRaised,
            PetSignals.PetsSold);
        PetSignals.PetsHatched.Listen(this, SelectNewPet);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        (SaleAnimation.Object.ActiveSelf, DefaultButtons.ActiveSelf, SaleButtons.ActiveSelf, Collection.AmountInSale) = (false, true, false, null);
        if (!IsReturning)
        {
            _heroId = DataAccountPlayer.Account.Heroes.SelectedHeroId;
            Collection.OpenTab(PetInventoryTab.Pet);
            _selected = null;
        }
        Refresh();
    }

    protected internal override void OnAccountReloaded()
    {
        SaleItems.RemoveLost();
        Refresh();
    }

    /// <summary>If the tab is empty after hatching, with neither eggs nor food, opens the pets and selects the newest one.</summary>
    private void SelectNewPet()
    {
        if (!IsOpened) return;
        if (Collection.FirstItem is null)
        {
            Collection.OpenTab(PetInventoryTab.Pet);
            _selected = DataAccountPlayer.Account.Pets.UnassignedPets.MaxBy(pet => pet.UId);
        }
        Refresh();
    }

    private void SwitchHero(int step) => ShowPetsOf(Heroes[(Heroes.IndexOf(ShownHero) + step + Heroes.Count) % Heroes.Count]);

    private void ShowPetsOf(PlayerHero hero)
    {
        _heroId = hero.HeroId;
        Select(null);
    }

    private void Select(IInventoryEntry? item)
    {
        _selected = item;
        Refresh();
    }

    /// <summary>Updates the screen. The selected item may have been sold, eaten or hatched, and the hero sold.</summary>
    private void Refresh()
    {
        if (!IsOpened) return;
        if (DataAccountPlayer.Account.Heroes.GetPlayerHero(_heroId) is null) _heroId = DataAccountPlayer.Account.Heroes.SelectedHeroId;
        _selected = _selected switch
        {
            Pet { UId: > 0 } pet => DataAccountPlayer.Account.Pets.UnassignedPets.Find(other => other.UId == pet.UId),
            Resource item => DataAccountPlayer.Account.Pets.GetCount(item.Type, item.Id) is > 0 and var count
                ? new Resource(item.Type, item.Id, count)
                : Collection.FirstItem,
            _ => _selected,
        };
        Collection.Selected = _selected;
        Collection.Show();
        ShowSelected();
    }

    private void ShowSelected()
    {
        var (tab, hero) = (Collection.Tab, ShownHero);
        var isGallery = tab == PetInventoryTab.Gallery;
        // The sale covers the place of the pet and its details.
        var pet = IsSelling ? null : _selected as Pet ?? (tab == PetInventoryTab.Pet ? hero.GetFirstPet() : null);
        if (isGallery && pet is not null) pet = PetFigure.CreateSample(pet.PetId, AdultToggle.On);
        HeroSelector.ActiveSelf = Hero.Object.ActiveSelf = tab == PetInventoryTab.Pet;
        if (tab == PetInventoryTab.Pet) ShowHero(hero);
        Pet.Object.ActiveSelf = Card.Object.ActiveSelf = pet is not null;
        GalleryControls.ActiveSelf = isGallery;
        Actions.Object.ActiveSelf = pet is not null && !isGallery;
        NoPetMessage.ActiveSelf = tab == PetInventoryTab.Pet && pet is null && !IsSelling;
        ItemPanel.Object.ActiveSelf = _selected is Resource;
        if (_selected is Resource item) ItemPanel.Show(item, hero);
        if (pet is null) return;
        Pet.Rect.AnchorMin = Pet.Rect.AnchorMin with { X = isGallery ? PetXAlone : PetXBesideHero };
        Pet.Rect.AnchorMax = Pet.Rect.AnchorMax with { X = isGallery ? PetXAlone : PetXBesideHero };
        Pet.Show(pet);
        var isAssigned = hero.Pets.Contains(pet);
        Card.Show(pet, isAssigned ? hero : null);
        Actions.Show(pet, hero, isAssigned);
    }

    private void ShowHero(PlayerHero hero)
    {
        Hero.Show(hero.HeroId);
        var name = HeroProfile.Of(hero.HeroId).GetLocalizedName();
        (HeroName.Content, NoPetText.Content) = (name, UtilityGame.Format("nobody_follows".Localize(), name));
        NextHeroButton.Object.ActiveSelf = PreviousHeroButton.Object.ActiveSelf = Heroes.Count > 1;
    }
}
