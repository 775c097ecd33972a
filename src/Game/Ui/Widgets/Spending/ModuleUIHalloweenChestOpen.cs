/*
 * Shows a chest with its odds, then replaces it in the same popup with the rewards. InitData fills
 * in the texts, sprites and odds for one chest and limits the count to the number held. Send
 * requests the opening of the given count, and Present swaps the closed chest for Prizes if the
 * rewards fit. ShowShut switches between the two states, and Close depends on which one is
 * visible.
 */
namespace Eightfold;

/// <summary>Popup that opens chests of the bag. It lists the possible contents with their probabilities.</summary>
public sealed class ModuleUIHalloweenChestOpen : ItemCountPopup
{
    private CellList<ChestGrade> _grades = null!;
    /// <summary>
    /// Kept from InitData because Present receives only the reward, not the chest.
    /// </summary>
    private RarityType _rarity;

    /// <summary>Name of the chest, and how many the player has.</summary>
    [FromTemplate] private Text Held { get; set; } = null!;

    [FromTemplate] private Text Subtitle { get; set; } = null!;
    [FromTemplate] private Text OpenLabel { get; set; } = null!;
    [FromTemplate] private Image Box { get; set; } = null!;
    [FromTemplate] private Image Lid { get; set; } = null!;
    [FromTemplate] private Template GradeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Grades { get; set; } = null!;

    /// <summary>Visible until the chest is opened.</summary>
    [FromTemplate] private SceneObject[] Shut { get; set; } = [];

    [FromTemplate] private ChestPrizes Prizes { get; set; } = null!;

    public void InitData(Resource halloweenChest, Action? onOpenChestSuccess = null)
    {
        Init(halloweenChest, halloweenChest.Value, onOpenChestSuccess);
        var chest = ItemRecords.Find(halloweenChest.Type, halloweenChest.Id)!;
        _rarity = chest.Rarity;
        // Returns to the closed state if the popup has shown prizes before.
        ShowShut(true);
        TitleName.Content = $"{chest.OpenTextPrefix}_title".Localize();
        Subtitle.Content = $"{chest.OpenTextPrefix}_subtitle".Localize();
        Description.Content = $"{chest.OpenTextPrefix}_description".Localize();
        Held.Content = $"{chest.Name}  ·  {UtilityGame.Format("you_have".Localize(), halloweenChest.Value)}";
        // The numeric rarity selects both sprites, so a value of 3 loads chest/box_3 and
        // chest/lid_3.
        Box.Sprite = World.Assets.Sprite($"chest/box_{(int)chest.Rarity}");
        Lid.Sprite = World.Assets.Sprite($"chest/lid_{(int)chest.Rarity}");
        var pack = ItemRatePacks.Instance[chest.LootTable]!;
        _grades.Show([.. Enumerable.Range(0, pack.ItemRarities.Count)], (line, index) => line.Show(pack, index));
    }

    /// <summary>The first press brings out the remaining rewards at once, the next one closes the popup.</summary>
    public override void Close()
    {
        if (Prizes.IsActive && !Prizes.IsEmpty) Prizes.Hurry();
        else base.Close();
    }

    protected override void OnCreated()
    {
        _grades = new CellList<ChestGrade>(GradeTemplate, Grades);
        Count.Changed += count => OpenLabel.Content = UtilityGame.Format("open_some".Localize(), count);
    }

    protected override void Send(Resource chest, int count, Action<FullReward> done, Action refused) =>
        ItemInteractsHandler.OpenChestItem(new Resource(chest.Type, chest.Id, count), done, refused);

    protected internal override bool Present(FullReward reward)
    {
        var prizes = PopupManager_uGUI.EntriesOf(reward.Items, reward.Rewards);
        // Returning false here leaves the closed chest on screen, since nothing has been switched
        // yet.
        if (!ChestPrizes.HasRoomFor(prizes.Count)) return false;
        ShowShut(false);
        Prizes.Show(_rarity, prizes);
        return true;
    }

    private void ShowShut(bool isShut)
    {
        foreach (var thing in Shut) thing.ActiveSelf = isShut;
        // While the prizes are inactive, Close skips Hurry and closes the popup.
        Prizes.Object.ActiveSelf = !isShut;
    }
}
