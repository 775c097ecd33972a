/*
 * Drives the VIP level-up popup and the VIP benefits screen in a menu scene and checks which
 * panels open, which texts they show and which buttons respond. xUnit creates a new instance of
 * the class for each test, so each test has its own MenuScene, which Dispose ends. Both tests set
 * up the static player data first and then open the UI they check.
 */
namespace Eightfold.Tests;

public sealed class VipLevelUpTests : IDisposable
{
    private readonly MenuScene _menu = new();

    public void Dispose() => _menu.Dispose();

    /// <summary>The popup can't be skipped immediately. Its button opens the benefits.</summary>
    [Fact]
    public void NewLevelPopupLeadsToBenefits()
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.VipPoint, 700));
        var popup = MainMenuCanvas.Open<ModuleUiVipLevelUp>(PanelType.VipLevelUp)!;
        _menu.Step(3);
        // After only 3 steps, neither call may have an effect. The same Go opens the benefits once
        // 60 more steps have passed.
        popup.Close();
        popup.Go();
        Assert.Equal("VipLevelUp", _menu.OpenPanels);
        Assert.Equal([150, 15000, 1], MenuScene.FindActive<ModuleItemReward>(popup.Object).Select(cell => cell.Entry.Value));

        _menu.Step(60);
        // A tap outside the button also continues, even one on the heroes.
        var hero = popup.Object.Child("heroes/thief")!.Get<CostumedHero>()!.Rect;
        Assert.Equal(
            "shade",
            World.Pointers.GraphicAt(hero.Object.GetInParents<Canvas>()!.Camera.ToScreen(hero.Area.Transformed(hero.ToWorld2D).Center)).OrNull()?.Name);
        popup.Go();
        Assert.Equal("MainScreen VipSystem", _menu.OpenPanels);
        Assert.Empty(_menu.LoggedProblems);
    }

    /// <summary>The benefits of every level can be viewed. A claimed reward can't be claimed again.</summary>
    [Fact]
    public void ScreenShowsProgressAndBenefitsOfAllLevels()
    {
        var player = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { VipLevel = 5 };
        player.SetMoney(MoneyType.VipPoint, 2600);
        // Claims levels 1 to 4, so of the levels reached only the reward of level 5 is still open.
        for (var level = 1; level < 5; level++) player.ClaimVipReward(level);
        ModuleUiVipSystem.Open(isByAds: false);
        var screen = _menu.Panels.GetOrCreatePanelAs<ModuleUiVipSystem>(PanelType.VipSystem)!;
        Assert.Equal(("Benefits of VIP 5", "2,600 / 5,000", "2,400 more points to VIP 6"),
            (Text("level/title"), Text("player/points"), Text("player/remaining")));
        Assert.True(Button("claim").Interactable && Button("daily").Interactable);

        // The reward is claimed in the player data and not with the button, so the signal
        // announces it to the open screen.
        player.ClaimVipReward(5);
        VipSignals.PurchaseVipLevelRewardClaimed.Post();
        Assert.False(Button("claim").Interactable);

        // Level 15 is 10 levels away. The 10 extra calls show that paging stops there and doesn't
        // wrap around.
        for (var i = 0; i < 20; i++) screen.ReadNext();
        Assert.Equal("Benefits of VIP 15", Text("level/title"));
        Assert.False(Button("claim").Interactable || Button("daily").Object.ActiveSelf);
        Assert.Empty(_menu.LoggedProblems);

        string Text(string name) => screen.Object.Child($"board/{name}")!.Get<Text>()!.Content;
        Button Button(string name) => screen.Object.Child($"board/level/buttons/{name}")!.Get<Button>()!;
    }
}
