/*
 * Shows one pet and a cell per hero, so that the player can pick who gets it. Open hands the pet
 * to InitData, which stores it and fills the texts and cells. A press on a cell only sends the
 * request through PetHandler; closing waits for the PetAssigned signal.
 */
namespace Eightfold;

/// <summary>Popup for assigning a pet to a hero.</summary>
public sealed class ModuleUIPetEquipPopup : AnimatedPanel
{
    private CellList<ModuleEquipPetElement> _heroes = null!;
    private Pet _pet = null!;

    [FromTemplate] private PetFigure Pet { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private Transform Heroes { get; set; } = null!;
    [FromTemplate] private Template HeroTemplate { get; set; } = null!;

    public static void Open(Pet pet)
    {
        if (MainMenuCanvas.Open<ModuleUIPetEquipPopup>(PanelType.PetEquipPopup) is { } popup) popup.InitData(pet);
    }

    protected override void OnCreated()
    {
        _heroes = new CellList<ModuleEquipPetElement>(HeroTemplate, Heroes, cell => cell.Pressed = hero => PetHandler.EquipPet(hero.HeroId, _pet.UId));
        PetSignals.PetAssigned.Listen(this, () =>
        {
            if (IsOpened) Close();
        });
    }

    /// <summary>
    /// Looks the pet up again by UId, since the one held here may be outdated after a reload. If
    /// the account has no such pet, the old one stays on show.
    /// </summary>
    protected internal override void OnAccountReloaded() => InitData(DataAccountPlayer.Account.FindPet(_pet.UId) ?? _pet);

    private void InitData(Pet pet)
    {
        _pet = pet;
        Pet.Show(_pet);
        var record = ItemRecords.Find(ResourceType.Pet, _pet.PetId)!;
        (NameText.Content, NameText.Color) = (record.Name, ItemHelper.GetRarityColor(record.Rarity));
        LevelText.Content = $"{TextKeys.LEVEL.Localize()} {_pet.Level}";
        _heroes.Show(DataAccountPlayer.Account.Heroes.Heroes, (cell, hero) => cell.Show(hero));
    }
}
