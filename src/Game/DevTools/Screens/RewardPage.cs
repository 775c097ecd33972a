/*
 * Fills its widgets with sample data on the first frame: the bag gets each record of the listed
 * kinds, the strip one item from each of the first five kinds, and the wheel's slots a sum of
 * money each. Nothing is requested from the server to fill them. Spin can be called afterwards and
 * turns the wheel to a random slot.
 */
namespace Eightfold;

/// <summary>For developers: the bag with something of everything, the wheel, and prices.</summary>
public sealed class RewardPage : SceneComponent
{
    /// <summary>
    /// The order matters: the strip of rewards takes the first five.
    /// </summary>
    private static readonly TypeResources[] Kinds =
    [
        TypeResources.Equipment, TypeResources.Rune, TypeResources.ItemSelect, TypeResources.ChestItem, TypeResources.Costume,
        TypeResources.EquipmentFragment, TypeResources.EnhanceCrystal, TypeResources.RandomFragment, TypeResources.PetEgg, TypeResources.FoodPet,
    ];

    [FromTemplate] private ModuleShowInventory Bag { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Strip { get; set; } = null!;
    [FromTemplate] private SpinWheel Wheel { get; set; } = null!;
    [FromTemplate] private Button SpinButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney Price { get; set; } = null!;

    public void Spin()
    {
        SpinButton.Interactable = false;
        // The button stays disabled until the wheel reports its end, so a second spin can't start
        // during the first.
        Wheel.Rotate(RandNumber.Random(0, Wheel.MaxSlot), () => SpinButton.Interactable = true);
    }

    protected override void OnFirstFrame()
    {
        // Amounts grow with the position within a kind: 1, 8, 15 and so on, which shows amounts of
        // different lengths.
        List<Resource> all = [.. Kinds.SelectMany(kind => ItemRecords.Of(kind)!.All.Select((item, i) => new Resource(kind, item.Id, i * 7 + 1)))];
        Bag.FillItem([.. all], cell =>
        {
            // A click first tries to use the item; the details open only if that fails.
            if (!UtilityGame.TryUse(cell.DataOfView!)) UtilityGame.ShowDetail(cell.DataOfView!);
        });
        // FindLast picks the last record of a kind, which has its largest amount. Each of these
        // kinds needs at least one record.
        Strip.GenerateRewards([.. Kinds.Take(5).Select(kind => all.FindLast(item => item.Type == kind)!)], "×{0}");
        Price.SetMoney(new Money(MoneyType.Gem, 120));
        var prizes = new List<ModuleItemReward>();
        Wheel.Object.GetAllInChildren(prizes);
        var money = new[] { MoneyType.Gold, MoneyType.Gem, MoneyType.KeyBasic, MoneyType.AwakenStone, MoneyType.Gold, MoneyType.KeyPremium, MoneyType.Stamina, MoneyType.Dice };
        // Slots get 250, 500, 750 and so on. The array above must have an entry for each prize
        // found under the wheel.
        for (var i = 0; i < prizes.Count; i++) prizes[i].InitData(new Resource(TypeResources.Money, (int)money[i], (i + 1) * 250), "×{0}", isClaimed: false);
    }
}
