/*
 * Offers the buttons that fit the pet and hero last passed to Show, and turns clicks into requests
 * or further windows. Show stores its arguments and sets which buttons are visible; the handlers,
 * attached once in OnCreated, read the stored fields at the time of the click. Assigning, removing
 * and selling go through PetHandler, while feeding and the choice of another hero open their own
 * windows.
 */
namespace Eightfold;

/// <summary>Action buttons for the selected pet. The golden main button offers the most likely action.</summary>
public sealed class PetActions : SceneComponent
{
    private Pet _pet = null!;
    private PlayerHero _hero = null!;
    private bool _isAssigned;

    [FromTemplate] private Button MainButton { get; set; } = null!;
    [FromTemplate] private Text MainLabel { get; set; } = null!;
    [FromTemplate] private Button FeedButton { get; set; } = null!;

    /// <summary>Button that assigns the pet to another hero.</summary>
    [FromTemplate] private Button OtherHeroButton { get; set; } = null!;

    /// <summary>Button that removes the pet from its hero.</summary>
    [FromTemplate] private Button TakeOffButton { get; set; } = null!;

    [FromTemplate] private Button SellButton { get; set; } = null!;

    private bool CanGrow => PetFeeding.CanLevelUp(_pet, DataAccountPlayer.Rules);

    /// <param name="hero">Hero that is shown.</param>
    /// <param name="isAssigned">Whether the pet is assigned to this hero.</param>
    public void Show(Pet pet, PlayerHero hero, bool isAssigned)
    {
        (_pet, _hero, _isAssigned) = (pet, hero, isAssigned);
        TakeOffButton.Object.ActiveSelf = isAssigned;
        SellButton.Object.ActiveSelf = !isAssigned;
        OtherHeroButton.Object.ActiveSelf = !isAssigned && DataAccountPlayer.Account.Heroes.Heroes.Count > 1;
        FeedButton.Object.ActiveSelf = !isAssigned && CanGrow;
        // For an assigned pet the main button feeds, so it goes away once the pet can't grow. For
        // another pet it assigns to the shown hero and stays visible, which is why feeding then
        // needs its own button.
        MainButton.Object.ActiveSelf = !isAssigned || CanGrow;
        MainLabel.Content = isAssigned ? "feed".Localize()
            : UtilityGame.Format("follow_hero".Localize(), HeroProfile.Of(hero.HeroId).GetLocalizedName());
    }

    protected override void OnCreated()
    {
        MainButton.Clicked.Add(_ =>
        {
            if (_isAssigned) Feed();
            else PetHandler.EquipPet(_hero.HeroId, _pet.UId);
        });
        FeedButton.Clicked.Add(_ => Feed());
        OtherHeroButton.Clicked.Add(_ => ModuleUIPetEquipPopup.Open(_pet));
        TakeOffButton.Clicked.Add(_ => Unassign());
        SellButton.Clicked.Add(_ => Sell());
    }

    private void Feed() => ModulePanelEnhancePet.Open(_pet);

    private void Unassign()
    {
        // A pet taken off its hero joins the unassigned ones, which need a free slot, so a full
        // inventory stops the request here.
        if (DataAccountPlayer.Account.Pets.IsFull(DataAccountPlayer.Rules)) PopupManager.Instance.OpenNotification("no_room_for_pets".Localize());
        else PetHandler.UnEquipPet(_hero.HeroId);
    }

    private void Sell()
    {
        // Keeps the pet in a local, so that confirming sells the pet that was asked about, even if
        // Show has replaced _pet meanwhile.
        var (pet, record) = (_pet, ItemRecords.Find(ResourceType.Pet, _pet.PetId)!);
        PopupManager.Instance.OpenNotificationWithReward(
            null, UtilityGame.Format("ask_sell_pet".Localize(), $"<color=#{ItemHelper.GetRarityColorHex(record.Rarity)}>{record.Name}</color>", pet.Level),
            [PetCare.PriceOf(pet, DataAccountPlayer.Rules)],
            () => PetHandler.SellPetThings(new PetSellMessage { PetUIds = [pet.UId] }));
    }
}
