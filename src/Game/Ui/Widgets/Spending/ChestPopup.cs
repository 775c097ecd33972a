namespace Eightfold;

/// <summary>Popup that opens chests from the bag. Lists the possible contents with their probabilities.</summary>
public sealed class ChestPopup : ItemCountPopup
{
    private CellList<ChestRarityRow> _rarityRows = null!;
    private RarityType _rarity;

    /// <summary>Name of the chest, and the number that the player has.</summary>
    [FromTemplate] private Text ChestNameAndCount { get; set; } = null!;

    [FromTemplate] private Text Subtitle { get; set; } = null!;
    [FromTemplate] private Text OpenLabel { get; set; } = null!;
    [FromTemplate] private Image Box { get; set; } = null!;
    [FromTemplate] private Image Lid { get; set; } = null!;
    [FromTemplate] private Template RarityRowTemplate { get; set; } = null!;

    /// <summary>Parent of the rows, one for each rarity.</summary>
    [FromTemplate] private Transform RarityRows { get; set; } = null!;

    /// <summary>Elements that are visible until the chest is opened.</summary>
    [FromTemplate] private SceneObject[] ClosedChestParts { get; set; } = [];

    [FromTemplate] private ChestPrizes Prizes { get; set; } = null!;

    public void InitData(Resource chests, Action? onOpenChestSuccess = null)
    {
        Init(chests, chests.Value, onOpenChestSuccess);
        var chest = ItemRecords.Find(chests.Type, chests.Id)!;
        _rarity = chest.Rarity;
        SetChestClosed(true);
        TitleName.Content = $"{chest.OpenTextPrefix}_title".Localize();
        Subtitle.Content = $"{chest.OpenTextPrefix}_subtitle".Localize();
        Description.Content = $"{chest.OpenTextPrefix}_description".Localize();
        ChestNameAndCount.Content = $"{chest.Name}  ·  {UtilityGame.Format("you_have".Localize(), chests.Value)}";
        Box.Sprite = World.Assets.Sprite($"chest/box_{(int)chest.Rarity}");
        Lid.Sprite = World.Assets.Sprite($"chest/lid_{(int)chest.Rarity}");
        var lootTable = LootTables.Instance[chest.LootTableId]!;
        _rarityRows.Show([.. Enumerable.Range(0, lootTable.Rarities.Count)], (line, index) => line.Show(lootTable, index));
    }

    /// <summary>While rewards are still flying out of the chest, lets all of them appear immediately. Otherwise, closes the popup.</summary>
    public override void Close()
    {
        if (Prizes.IsActive && !Prizes.IsEmpty) Prizes.RevealAll();
        else base.Close();
    }

    protected override void OnCreated()
    {
        _rarityRows = new CellList<ChestRarityRow>(RarityRowTemplate, RarityRows);
        Count.Changed += count => OpenLabel.Content = UtilityGame.Format("open_some".Localize(), count);
    }

    protected override void Send(Resource chest, int count, Action<FullReward> succeeded, Action refused) =>
        BagItemRequests.OpenChests(new Resource(chest.Type, chest.Id, count), succeeded, refused);

    protected internal override bool TryShowRewards(FullReward reward)
    {
        var prizes = PopupManager.ToInventoryEntries(reward.Equipment, reward.Resources);
        if (!ChestPrizes.CanFit(prizes.Count)) return false;
        SetChestClosed(false);
        Prizes.Show(_rarity, prizes);
        return true;
    }

    private void SetChestClosed(bool isClosed)
    {
        foreach (var part in ClosedChestParts) part.ActiveSelf = isClosed;
        Prizes.Object.ActiveSelf = !isClosed;
    }
}
