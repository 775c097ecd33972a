namespace Eightfold;

/// <summary>Hero with equipment slots, stats and combat power, and the changes that other equipment would bring.</summary>
public sealed class HeroEquipmentView : SceneComponent
{
    /// <summary>Stats in the order of <see cref="StatLines"/>.</summary>
    private static readonly StatType[] ShownStats =
        [StatType.Health, StatType.PhysicalDamage, StatType.PhysicalDefense, StatType.MagicalDamage, StatType.MagicResistance, StatType.CriticalDamage];

    private readonly List<ModuleItemSlotEquipment> _slots = [];
    private bool _isPreview;

    /// <summary>Called when a slot is pressed, with the item in it or null.</summary>
    public Action<EquipmentType, IInventoryEntry?>? SlotPressed { get; set; }

    public PlayerHero? Hero { get; private set; }

    /// <summary>Stats with the current equipment.</summary>
    public Dictionary<StatType, float> Stats { get; private set; } = [];

    [FromTemplate] private SceneObject Slots { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Figure { get; set; } = null!;
    [FromTemplate] private SlotConnectorLine Line { get; set; } = null!;
    [FromTemplate] private InventoryCell PetCell { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text HeroLevel { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;
    [FromTemplate] private StatComparison[] StatLines { get; set; } = [];

    /// <param name="isPreview">Whether the hero belongs to another player, so that the local player's bag is ignored.</param>
    public void Show(PlayerHero hero, bool isPreview = false)
    {
        (Hero, _isPreview) = (hero, isPreview);
        Figure.Show(hero.HeroId, previewHero: isPreview ? hero : null);
        HeroName.Content = HeroProfile.Of(hero.HeroId).GetLocalizedName().ToUpper();
        HeroLevel.Content = $"{TextKeys.LEVEL_LABEL.Localize()} {hero.Level}";
        Stats = HeroStatCalculator.GetStats(hero);
        foreach (var slot in _slots)
            if (ItemIn(slot.SlotType) is { } item) slot.ShowItem(item, isPreview);
            else slot.ShowEmpty(hero.HeroId, isPreview);
        PetCell.Object.ActiveSelf = hero.GetFirstPet() is not null;
        if (hero.GetFirstPet() is { } pet) PetCell.LoadItem(pet);
        Compare(null);
    }

    /// <param name="alternative">The same hero with other equipment; null shows the current stats without a comparison.</param>
    public void Compare(PlayerHero? alternative)
    {
        var alternativeStats = alternative is null ? Stats : HeroStatCalculator.GetStats(alternative);
        foreach (var (i, stat) in ShownStats.Index()) StatLines[i].Show(stat, Stats.GetValueOrDefault(stat), alternativeStats.GetValueOrDefault(stat));
        var power = MathF.Round((float)HeroStatCalculator.ComputeCombatPower(Stats));
        var alternativePower = MathF.Round((float)HeroStatCalculator.ComputeCombatPower(alternativeStats));
        Power.Content = UtilityGame.Format("hero_power".Localize(), $"<color={TextColors.Gold}>{UtilityGame.AbbreviateWithDecimals(power)}</color>")
            + StatComparison.FormatChange(alternativePower - power, UtilityGame.AbbreviateWithDecimals(MathF.Abs(alternativePower - power)));
    }

    /// <summary>Highlights a slot. None removes the highlight.</summary>
    public void Highlight(EquipmentType slotType)
    {
        Line.Object.ActiveSelf = false;
        foreach (var slot in _slots)
        {
            slot.ItemAccessory.IsSelected = slot.SlotType == slotType;
            if (slot.SlotType == slotType) Line.ConnectTo(slot);
        }
    }

    public UiTransform? SlotOf(EquipmentType slotType) => _slots.Find(slot => slot.SlotType == slotType).OrNull()?.Rect;

    /// <summary>Called by a button. Opens a popup with all stats.</summary>
    public void ShowStats() => MainMenuCanvas.Open<ModulePanelCharDetailInfo>(PanelType.HeroStatsPopup)?.Show(Hero!.HeroId, Hero);

    /// <summary>Called by the empty pet slot. Opens the pet collection for this hero.</summary>
    public void OpenPets() => OpenPets(Hero);

    /// <summary>Opens the pet collection with a hero. While pets are locked, tells how to unlock them instead.</summary>
    /// <param name="hero">Null for the player's main hero.</param>
    public static void OpenPets(PlayerHero? hero)
    {
        var requirements = AssetPaths.FeatureRequirements.Get()!;
        if (!requirements.IsActivated(FeatureType.PET)) Toasts.Show(requirements.GetLockedMessage(FeatureType.PET));
        else MainMenuCanvas.Open<IHubDestination>(PanelType.PetInventoryScreen)?.OnOpened(HubRequest.None, hero);
    }

    protected override void OnCreated()
    {
        Slots.GetAllInChildren(_slots, includeInactive: true);
        foreach (var slot in _slots)
        {
            slot.SetOnClick(item => SlotPressed?.Invoke(slot.SlotType, item.Entry));
            slot.EmptySlotButton.Clicked.Add(_ => SlotPressed?.Invoke(slot.SlotType, null));
        }
        PetCell.SetOnClick(cell => RewardDetails.ShowDetail(cell.Entry!, isOwn: !_isPreview, wearer: _isPreview ? Hero : null));
    }

    private IInventoryEntry? ItemIn(EquipmentType slotType) => slotType != EquipmentType.Skin ? Hero!.GetCurrentEquipment((int)slotType)
        : Hero!.HasDefaultCostume() ? null : new Resource(ResourceType.Costume, Hero.CostumeId, 1);
}
