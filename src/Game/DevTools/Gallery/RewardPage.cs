/*
 * Fills a bag, a strip of rewards, a price and a prize wheel with sample data on the first frame,
 * and spins the wheel on request. The prize cells found below the wheel are shared: OnFirstFrame
 * gives them their money, and Spin reads the won cell's data by slot index. Spin therefore needs
 * the first frame to have run.
 */
namespace Eightfold;

/// <summary>Gallery page with a bag that contains all kinds of items, the spinning wheel and a price button.</summary>
public sealed class RewardPage : SceneComponent
{
    private static readonly TypeResources[] Kinds =
    [
        TypeResources.Equipment, TypeResources.Rune, TypeResources.ItemSelect, TypeResources.ChestItem, TypeResources.Costume,
        TypeResources.EquipmentFragment, TypeResources.EnhanceCrystal, TypeResources.RandomFragment, TypeResources.PetEgg, TypeResources.FoodPet,
    ];

    private readonly List<ModuleItemReward> _prizes = [];

    [FromTemplate] private ModuleShowInventory Bag { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Strip { get; set; } = null!;
    [FromTemplate] private SpinWheel Wheel { get; set; } = null!;
    [FromTemplate] private Button SpinButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney Price { get; set; } = null!;

    public void Spin()
    {
        // Disabled until the wheel's callback runs, so that the button can't start a second spin
        // during the first.
        SpinButton.Interactable = false;
        // The same number picks where the wheel goes and which prize is shown, so the order of the
        // cells must match the slots.
        var slot = RandNumber.Random(0, Wheel.MaxSlot);
        Wheel.Rotate(slot, () =>
        {
            SpinButton.Interactable = true;
            PopupManager_uGUI.Instance.ShowRewardPopup(null, [_prizes[slot].ItemData]);
        });
    }

    protected override void OnFirstFrame()
    {
        // Amounts grow with the position inside a kind: 1, 8, 15 and so on.
        List<Resource> all = [.. Kinds.SelectMany(kind => ItemRecords.Of(kind)!.All.Select((item, i) => new Resource(kind, item.Id, i * 7 + 1)))];
        Bag.FillItem([.. Pieces(), Fox(), .. all], cell =>
        {
            // A click first tries to use the item; its details open if TryUse returns false.
            if (!RewardDetails.TryUse(cell.DataOfView!)) RewardDetails.ShowDetail(cell.DataOfView!, isOwn: true);
        });
        // Takes the last record of each of the first four kinds, which also has the largest amount
        // of its kind.
        Strip.GenerateRewards([.. Kinds.Take(4).Select(kind => all.FindLast(item => item.Type == kind)!)], "×{0}");
        Price.SetMoney(new Money(MoneyType.Gem, 120));
        Wheel.Object.GetAllInChildren(_prizes);
        var money = new[]
        {
            MoneyType.Gold, MoneyType.Gem, MoneyType.KeyBasic, MoneyType.AwakenStone, MoneyType.Gold, MoneyType.KeyPremium, MoneyType.Stamina, MoneyType.Dice
        };
        // Amounts rise in steps of 250, from 250 in the first cell. The money array has eight
        // entries, so a ninth cell would be out of range.
        for (var i = 0; i < _prizes.Count; i++) _prizes[i].InitData(new Resource(TypeResources.Money, (int)money[i], (i + 1) * 250), "×{0}", isClaimed: false);
    }

    /// <summary>Upgraded and locked gear, as in a real bag.</summary>
    private static IEnumerable<PlayerEquipment> Pieces()
    {
        // Each option carries a single value, stored under the key of OptParamType.Value.
        PlayerItemOpt Option(int id, float value) => new() { Id = id, OptValues = [new PlayerParamValue { Values = { [(int)OptParamType.Value] = value } }] };
        yield return new PlayerEquipment
        {
            UId = 1, Id = 1006, Level = 24, AwakenStar = 2, MainValue = 96, ListOpt = [Option(3, 41), Option(6, 0.036f), Option(2, 12)],
            ListSocket = [3001, 3005, -1]
        };
        yield return new PlayerEquipment
        {
            UId = 2, Id = 1003, Level = 5, MainValue = 30, ListOpt = [Option(3, 41), Option(6, 0.036f)], ListSocket = [-1], LockState = 1
        };
    }

    private static Pet Fox() => new()
    {
        UId = 3, PetId = 0, Level = 7, PassiveSkillId = 3,
        ListOpt = [.. Enumerable.Range(1, 3)
            .Select(id => new PlayerItemOpt { Id = id, OptValues = [new PlayerParamValue { Values = { [(int)OptParamType.Value] = 0.03f } }] })],
    };
}
