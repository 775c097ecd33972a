/*
 * Tests how rewards are displayed: the strip of amounts, the reward screens, the egg popup and the
 * chest tooltip. Each test opens its display in a new MenuScene, lets steps pass and reads the
 * result from the active objects. Reward screens ignore a close or reveal their remaining items
 * before they really close, so the number of steps between opening and closing matters. The
 * callback given to ShowRewardPopup is the sign that a popup is finished, and it must come once
 * per popup shown.
 */
using static Eightfold.PanelType;

namespace Eightfold.Tests;

public class RewardTests
{
    /// <summary>
    /// Builds a gold reward. Zero and negative values are passed on as they are, so tests can check
    /// how the display treats them.
    /// </summary>
    private static Resource Gold(long value) => new(ResourceType.Money, (int)MoneyType.Gold, value);

    /// <summary>
    /// Amounts up to 9,999 are written out, 12,500 becomes 12.50K and 3,000,000 becomes 3M. A hero
    /// shows its name instead of an amount, so the "×{0}" format does not apply to it.
    /// </summary>
    [Fact]
    public void AmountsAreAbbreviatedAndZeroIsLeftOut()
    {
        using var scene = new MenuScene();
        var strip = World.Assets.Template("ui/menu/reward_strip")!.Create(MainMenuCanvas.Instance!.Transform).Get<ModuleShowRewards>()!;
        strip.ShowRewards([Gold(9999), Gold(12_500), Gold(0), Gold(3_000_000), new Resource(ResourceType.Hero, 1, 1)], "×{0}");
        Assert.Equal(["×9,999", "×12.50K", "×3M", "Rezidu"], GetAmounts());
        // Uses the same strip with fewer rewards and no format. Cells of the first call must not
        // remain visible, and the amount appears without a sign.
        strip.ShowRewards([Gold(5)]);
        Assert.Equal(["5"], GetAmounts());

        IEnumerable<string> GetAmounts() =>
            MenuScene.FindActive<ModuleItemReward>(strip.Object).Select(cell => cell.Object.Child("value")!.Get<Text>()!.Content);
    }

    [Fact]
    public void RewardPopupReportsClosingOnce()
    {
        using var scene = new MenuScene();
        var closedPopups = new List<string>();
        // Without rewards no popup opens, and the callback is not called either: "nothing" never
        // gets into the list.
        scene.Popups.ShowRewardPopup(null, [], () => closedPopups.Add("nothing"));
        scene.Popups.ShowRewardPopup(null, [Gold(5), new Resource(ResourceType.Equipment, 3, 1)], () => closedPopups.Add("one"));
        // Two resources are given but the screen for one reward opens, so the equipment resource
        // does not count. Equipment pieces are passed in the first argument.
        Assert.Equal(OneRewardScreen, scene.Panels.CurrentPanel);
        var screen = scene.Panels.GetCurrentPanel()!;
        // Comes too early, right after opening, so it reports nothing. After 90 steps a close
        // works, and repeating it must not call the callback again.
        screen.Close();
        Assert.Empty(closedPopups);
        scene.Step(90);
        screen.Close();
        screen.Close();
        Assert.Equal(["one"], closedPopups);

        // New rewards replace those on the screen, whose callback is still called.
        scene.Popups.ShowRewardPopup([new EquipmentPiece()], [Gold(5), Gold(-1)], () => closedPopups.Add("first"));
        scene.Step(10);
        scene.Popups.ShowRewardPopup(null, [Gold(1), Gold(2), Gold(3)], () => closedPopups.Add("second"));
        scene.Step(90);
        Assert.Equal(["one", "first"], closedPopups);
        screen = scene.Panels.GetCurrentPanel()!;
        // Only the three new rewards have cells, none is left from the replaced ones.
        Assert.Equal(3, MenuScene.FindActive<InventoryCell>(screen.Object).Count);
        screen.Close();
        Assert.Equal(["one", "first", "second"], closedPopups);
        Assert.Equal(None, scene.Panels.CurrentPanel);
    }

    /// <summary>Rare items appear slowly. The first click shows all remaining items, the second one closes the popup.</summary>
    [Fact]
    public void FirstClickShowsRemainingRewards()
    {
        using var scene = new MenuScene();
        scene.Popups.ShowRewardPopup([.. Enumerable.Range(1, 9).Select(uid => new EquipmentPiece { UId = uid, Id = 1005 })], null);
        scene.Step(90);
        Assert.Equal(RewardScreen, scene.Panels.CurrentPanel);
        var screen = scene.Panels.GetCurrentPanel()!;
        // At least one item is visible and at least one still missing, so the click that follows
        // has something to reveal.
        Assert.InRange(CountRevealed(), 1, 8);
        screen.Close();
        scene.Step(30);
        Assert.Equal((9, RewardScreen), (CountRevealed(), scene.Panels.CurrentPanel));
        screen.Close();
        Assert.Equal(None, scene.Panels.CurrentPanel);

        // Cells that wait for their turn are active but transparent, so the alpha value decides,
        // not the active state.
        int CountRevealed() => MenuScene.FindActive<InventoryCell>(screen.Object).Count(cell => cell.Object.Get<UiGroup>()!.Alpha > 0);
    }

    /// <summary>
    /// A row holds 7 items, so 21 fill exactly three rows and 22 need a fourth. Without anything to
    /// scroll, the handle of the scroll bar is hidden too.
    /// </summary>
    [Theory]
    [InlineData(21, false)]
    [InlineData(22, true)]
    public void OnlyRewardsBeyondThreeRowsScroll(int count, bool canScroll)
    {
        using var scene = new MenuScene();
        scene.Popups.ShowRewardPopup([.. Enumerable.Range(1, count).Select(uid => new EquipmentPiece { UId = uid, Id = 1001 })], null);
        scene.Step(2);
        var view = scene.Panels.GetCurrentPanel()!.Object.GetInChildren<ScrollView>()!;
        Assert.Equal(canScroll, view.MaxPosition.Y > 0);
        Assert.Equal(canScroll, view.Object.Child("scrollBar/handle")!.IsActive);
    }

    /// <summary>A player who opened the popup with Enter can also close it with Enter.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void EnterClosesRewardPopup(int rewardCount)
    {
        using var scene = new MenuScene();
        // One reward has a screen of its own, so both counts are needed to check more than that
        // screen.
        scene.Popups.ShowRewardPopup(null, [.. Enumerable.Repeat(Gold(5), rewardCount)]);
        scene.Step(90);
        scene.Press(Key.Enter);
        Assert.Equal(None, scene.Panels.CurrentPanel);
    }

    /// <summary>The first press opens the egg, the second one closes the popup.</summary>
    [Fact]
    public void EnterOpensEggAndClosesPopup()
    {
        using var scene = new MenuScene();
        ModuleUIPetEggOpen.Open(new FullReward { Pets = [new Pet { PetId = 1 }] }, new Resource(ResourceType.PetEgg, 1, 1));
        scene.Step(10);
        scene.Press(Key.Enter);
        scene.Step(60);
        // The popup is still open after the first press, so that press only opened the egg.
        Assert.Equal(PetEggOpenPopup, scene.Panels.CurrentPanel);
        scene.Press(Key.Enter);
        Assert.Equal(None, scene.Panels.CurrentPanel);
    }

    /// <summary>
    /// The first Enter closes the popup and uncovers the button. A second Enter right after it,
    /// perhaps from an impatient player, must not click that button.
    /// </summary>
    [Fact]
    public void EnterDoesNotClickUncoveredButton()
    {
        using var scene = new MenuScene();
        scene.Popups.ShowRewardPopup(null, [Gold(5)]);
        var clickCount = 0;
        var coveredButton = World.Assets.Template("ui/common/button_gold")!.Create(MainMenuCanvas.Instance!.Transform);
        coveredButton.Transform.SetAsFirstSibling();
        coveredButton.Get<Button>()!.Clicked.Add(_ => clickCount++);
        scene.Step(90);
        scene.Press(Key.Enter);
        scene.Press(Key.Enter);
        Assert.Equal((None, 0), (scene.Panels.CurrentPanel, clickCount));
        scene.Step(20);
        scene.Press(Key.Enter);
        // Shows that Enter does reach the button once 20 steps have passed. Otherwise the count of
        // 0 above would prove nothing.
        Assert.Equal(1, clickCount);
    }

    /// <summary>
    /// Puts the chest at the left edge, in the middle and at the right edge of windows of different
    /// widths.
    /// </summary>
    [Theory]
    [InlineData(0, 1920)]
    [InlineData(0.5f, 1920)]
    [InlineData(1, 1920)]
    [InlineData(0, 1280)]
    [InlineData(1, 1280)]
    [InlineData(0, 2560)]
    [InlineData(1, 2560)]
    public void RewardStripStaysOnScreen(float anchorX, int width)
    {
        using var scene = new MenuScene();
        ((NullGraphics)World.Painter.Graphics).WindowSize = new System.Numerics.Vector2(width, 1080);
        scene.Step();
        var chest = SceneObject.CreateUi("chest", MainMenuCanvas.Instance!.Transform);
        ((UiTransform)chest.Transform).AnchorTo(new System.Numerics.Vector2(anchorX, 0.5f));
        var popup = (ModuleUIRewardDetail)scene.Panels.OpenOver(ChestRewardsTooltip)!;
        scene.Step(30);
        popup.InitData([Gold(1), Gold(2), Gold(3), Gold(4)], (UiTransform)chest.Transform, opensDownwards: false);
        var strip = popup.Object.GetInChildren<ModuleShowRewards>()!.Rect;
        // Converts two opposite corners of the strip to the coordinates of the popup, so that they
        // can be compared with its area.
        var (left, right) = (strip.ConvertTo(popup.Rect, strip.Area.Min), strip.ConvertTo(popup.Rect, strip.Area.Max));
        // Makes sure that the test means something: a strip this wide, centred on a chest at the
        // edge, would stick out by more than 300.
        Assert.True(strip.Size.X > 600);
        Assert.InRange(left.X, popup.Rect.Area.Min.X, popup.Rect.Area.Max.X);
        Assert.InRange(right.X, popup.Rect.Area.Min.X, popup.Rect.Area.Max.X);
        // The strip opens upwards, so its lower edge lies above the middle, where the chest is.
        Assert.True(left.Y > 0);
    }
}
