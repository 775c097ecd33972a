/*
 * Fills the page with sample data when its first frame starts: every record of the listed item
 * types, plus handmade gear and a pet, goes into the bag, and some of it into the strip. The
 * wheel's prizes are collected in a list at the same time. Spin later draws a slot and looks up
 * the reward in that list, so it depends on this setup.
 */
namespace Eightfold;

/// <summary>Gallery page with a bag that contains all kinds of items, the spinning wheel and a price button.</summary>
public sealed class BagPage : SceneComponent
{
    private static readonly ResourceType[] ItemTypes =
    [
        ResourceType.Equipment, ResourceType.Rune, ResourceType.ItemSelect, ResourceType.ChestItem, ResourceType.Costume,
        ResourceType.EquipmentFragment, ResourceType.EnhanceCrystal, ResourceType.RandomFragment, ResourceType.PetEgg, ResourceType.FoodPet,
    ];

    /// <summary>
    /// Filled from the wheel's children. The index of a reward must equal its slot on the wheel,
    /// because Spin uses the drawn slot as the index.
    /// </summary>
    private readonly List<ModuleItemReward> _wheelRewards = [];

    [FromTemplate] private ModuleShowInventory Bag { get; set; } = null!;
    /// <summary>Row with a few sample rewards.</summary>
    [FromTemplate] private ModuleShowRewards Strip { get; set; } = null!;
    [FromTemplate] private SpinWheel Wheel { get; set; } = null!;
    [FromTemplate] private Button SpinButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney Price { get; set; } = null!;

    public void Spin()
    {
        // Stays disabled until the callback runs, so that the button can't start a second spin
        // during the first.
        SpinButton.Interactable = false;
        var slot = RandNumber.Random(0, Wheel.PrizeCount);
        Wheel.SpinTo(slot, () =>
        {
            SpinButton.Interactable = true;
            PopupManager.Instance.ShowRewardPopup(null, [_wheelRewards[slot].Entry]);
        });
    }

    protected override void OnFirstFrame()
    {
        // Amounts differ so that the cells can be told apart: the index restarts for each type,
        // which gives 1, 8, 15 and so on.
        List<Resource> all = [.. ItemTypes.SelectMany(type => ItemRecords.Of(type)!.All.Select((item, i) => new Resource(type, item.Id, i * 7 + 1)))];
        Bag.Show([.. CreateGear(), CreatePet(), .. all], cell =>
        {
            // The detail popup opens only if no conversion could be opened for the item.
            if (!RewardDetails.TryOpenConversion(cell.Entry!)) RewardDetails.ShowDetail(cell.Entry!, isOwn: true);
        });
        // Takes the last record of each of the first four types, which is also the one with the
        // largest amount.
        Strip.ShowRewards([.. ItemTypes.Take(4).Select(type => all.FindLast(item => item.Type == type)!)], "×{0}");
        Price.SetMoney(new Money(MoneyType.Gem, 120));
        Wheel.Object.GetAllInChildren(_wheelRewards);
        var money = new[]
        {
            MoneyType.Gold, MoneyType.Gem, MoneyType.KeyBasic, MoneyType.AwakenStone, MoneyType.Gold, MoneyType.KeyPremium, MoneyType.Stamina, MoneyType.Dice
        };
        // Amounts rise in steps of 250, from 250 for the first slot to 2000 for the eighth. The
        // money array has eight entries, so the wheel can't have more rewards than that.
        for (var i = 0; i < _wheelRewards.Count; i++) _wheelRewards[i].InitData(new Resource(ResourceType.Money, (int)money[i], (i + 1) * 250), "×{0}",
            isClaimed: false);
    }

    /// <summary>Upgraded and locked gear, as in a real bag.</summary>
    private static IEnumerable<EquipmentPiece> CreateGear()
    {
        // Each bonus gets one element, with its number stored under the key for Value.
        RolledBonus CreateBonus(int id, float value) =>
            new() { Id = id, Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = value } }] };
        yield return new EquipmentPiece
        {
            UId = 1, Id = 1006, Level = 24, AwakeningStars = 2, MainStatValue = 96, Bonuses = [CreateBonus(3, 41), CreateBonus(6, 0.036f), CreateBonus(2, 12)],
            Sockets = [3001, 3005, -1]
        };
        yield return new EquipmentPiece
        {
            UId = 2, Id = 1003, Level = 5, MainStatValue = 30, Bonuses = [CreateBonus(3, 41), CreateBonus(6, 0.036f)], Sockets = [-1], LockState = 1
        };
    }

    private static Pet CreatePet() => new()
    {
        UId = 3, PetId = 0, Level = 7, PassiveSkillId = 3,
        Bonuses = [.. Enumerable.Range(1, 3)
            .Select(id => new RolledBonus { Id = id, Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = 0.03f } }] })],
    };
}
