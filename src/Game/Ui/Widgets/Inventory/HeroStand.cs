namespace Eightfold;

/// <summary>A hero and what he wears, how strong that makes him, and what something else would change.</summary>
public sealed class HeroStand : SceneComponent
{
    /// <summary>In the order of their texts.</summary>
    private static readonly StatType[] Shown =
        [StatType.Health, StatType.PhysicalDamage, StatType.PhysicalDefense, StatType.MagicalDamage, StatType.MagicResistance, StatType.CriticalDamage];

    private readonly List<ModuleItemSlotEquipment> _slots = [];
    private bool _isPreview;

    /// <summary>A place was pressed; what is worn there comes along.</summary>
    public Action<EquipmentType, ICellViewInventoryData?>? Pressed { get; set; }

    public PlayerHero? Hero { get; private set; }

    /// <summary>His stats as they are.</summary>
    public Dictionary<StatType, float> Stats { get; private set; } = [];

    [FromTemplate] private SceneObject Slots { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Figure { get; set; } = null!;
    [FromTemplate] private BodyLine Line { get; set; } = null!;
    [FromTemplate] private ModuleItemAccessory PetCell { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text HeroLevel { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;
    [FromTemplate] private HeroStandStat[] StatLines { get; set; } = [];

    /// <param name="isPreview">He is somebody else's: the player's bag has nothing to do with him.</param>
    public void Show(PlayerHero hero, bool isPreview = false)
    {
        (Hero, _isPreview) = (hero, isPreview);
        Figure.Show(hero.HeroId, previewHero: isPreview ? hero : null);
        HeroName.Content = HeroBannerInfo.Of(hero.HeroId).GetHeroNameLocalized().ToUpper();
        HeroLevel.Content = $"{Keys.LV.Localize()} {hero.Level}";
        Stats = UnitStatsDisplay.GetHeroStat(hero);
        foreach (var slot in _slots)
            if (WornAt(slot.SlotItemType) is { } worn) slot.UpdateData(worn, isPreview);
            else slot.LoadDefaultSlot(hero.HeroId, isPreview);
        PetCell.Object.ActiveSelf = hero.GetFirstPet() is not null;
        if (hero.GetFirstPet() is { } pet) PetCell.LoadItem(pet);
        Compare(null);
    }

    /// <param name="tried">The same hero with something else on; null shows him as he is.</param>
    public void Compare(PlayerHero? tried)
    {
        var then = tried is null ? Stats : UnitStatsDisplay.GetHeroStat(tried);
        foreach (var (i, stat) in Shown.Index()) StatLines[i].Show(stat, Stats.GetValueOrDefault(stat), then.GetValueOrDefault(stat));
        var (power, after) = (MathF.Round((float)UnitStatsDisplay.ComputeCombatPower(Stats)), MathF.Round((float)UnitStatsDisplay.ComputeCombatPower(then)));
        Power.Content = UtilityGame.Format("hero_power".Localize(), $"<color={Ink.Gold}>{UtilityGame.ConvertKMT(power)}</color>")
            + HeroStandStat.Change(after - power, UtilityGame.ConvertKMT(MathF.Abs(after - power)));
    }

    /// <summary>Marks a place, or none.</summary>
    public void Mark(EquipmentType place)
    {
        Line.Object.ActiveSelf = false;
        foreach (var slot in _slots)
        {
            slot.ItemAccessory.IsSelected = slot.SlotItemType == place;
            if (slot.SlotItemType == place) Line.Lead(slot);
        }
    }

    public UiTransform? PlaceOf(EquipmentType place) => _slots.Find(slot => slot.SlotItemType == place).OrNull()?.Rect;

    /// <summary>Called by the button: there is no room for all of them here.</summary>
    public void ShowStats() => MainMenuCanvas.Open<ModulePanelCharDetailInfo>(MainMenuPanelType.CharInfoDetailPopup)?.Show(Hero!.HeroId, Hero);

    /// <summary>Called by the empty place: there is nothing to choose from here.</summary>
    public void OpenPets() => MainMenuCanvas.Open(MainMenuPanelType.PetInventoryScreen);

    protected override void OnCreated()
    {
        Slots.GetAllInChildren(_slots, includeInactive: true);
        foreach (var slot in _slots)
        {
            slot.SetOnClick(worn => Pressed?.Invoke(slot.SlotItemType, worn.DataOfView));
            slot.EmptyPlace.Clicked.Add(_ => Pressed?.Invoke(slot.SlotItemType, null));
        }
        PetCell.SetOnClick(cell => RewardDetails.ShowDetail(cell.DataOfView!, isOwn: !_isPreview, wearer: _isPreview ? Hero : null));
    }

    private ICellViewInventoryData? WornAt(EquipmentType place) => place != EquipmentType.Skin ? Hero!.GetCurrentEquipment((int)place)
        : Hero!.IsCostumeDefault() ? null : new Resource(TypeResources.Costume, Hero.Skin, 1);
}
