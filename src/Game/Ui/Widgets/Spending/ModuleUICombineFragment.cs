/*
 * Works out how many items a stack of fragments can yield, and requests their combination.
 * InitData looks up the fragment's item, derives the cost per item from its rarity, and passes the
 * highest possible count to Init. Send uses the stored cost to turn an item count into fragments,
 * so InitData has to run first.
 */
namespace Eightfold;

/// <summary>Popup that combines fragments into items.</summary>
public sealed class ModuleUICombineFragment : ItemCountPopup
{
    private int _fragmentsPerItem;

    [FromTemplate] private ModuleItemReward Cell { get; set; } = null!;
    [FromTemplate] private Text SubTitle { get; set; } = null!;
    [FromTemplate] private Image TitleBG { get; set; } = null!;

    public void InitData(Resource fragment, Action? onSuccessCombine = null)
    {
        var item = ItemRecords.Find(fragment.Type, fragment.Id);
        _fragmentsPerItem = FragmentCosts.GetRequiredCount(item?.Rarity ?? RarityType.None);
        // A cost of 0 would divide by zero, so it allows no items. At 20 fragments per item, 50
        // fragments yield 2 items, but a costume is capped at 1, or at 0 if owned.
        Init(fragment, _fragmentsPerItem > 0 ? Math.Min(fragment.Value / _fragmentsPerItem, MaxFor(fragment)) : 0, onSuccessCombine);
        Cell.InitData(fragment, "×{0}", isClaimed: false);
        var rarity = ItemHelper.GetRarity(fragment.Type, fragment.Id);
        TitleName.Color = ItemHelper.GetRarityColor(rarity);
        TitleBG.Color = ItemHelper.GetRarityBackgroundColor(rarity);
        TitleName.Content = UtilityGame.Format("fragment_format".Localize(), item?.Name ?? "");
        SubTitle.Content = ItemHelper.GetFragmentTypeName(item?.Slot ?? EquipmentType.None, fragment.Type == ResourceType.CostumeFragment);
        Description.Content = UtilityGame.Format("fragment_item_des".Localize(), _fragmentsPerItem);
    }

    protected override void Send(Resource fragment, int count, Action<FullReward> succeeded, Action refused)
    {
        // Without space, refused is called and no request is sent.
        if (!DataAccountPlayer.PlayerInventory!.HasSpaceFor(count))
        {
            Toasts.Show(LogicCode.ITEM_FULL_SLOT.Localize());
            refused();
            return;
        }
        // The resource counts fragments, not items: 3 items at 20 each take 60.
        BagItemRequests.CombineFragments(new Resource(fragment.Type, fragment.Id, count * _fragmentsPerItem), count, succeeded, refused);
    }

    /// <summary>Returns the maximum number of items for one request. Each costume can be made only once.</summary>
    private static int MaxFor(Resource fragment) =>
        fragment.Type != ResourceType.CostumeFragment ? MaxPerRequest
        : DataAccountPlayer.PlayerInventory?.Costumes.Contains(fragment.Id) == true ? 0 : 1;
}
