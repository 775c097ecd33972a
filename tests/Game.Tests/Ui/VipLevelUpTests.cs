namespace Eightfold.Tests;

public sealed class VipLevelUpTests : IDisposable
{
    private readonly MenuScene _menu = new();

    public void Dispose() => _menu.Dispose();

    /// <summary>Points that come with a battle raise the level: its popup can't be skipped, and leads to the benefits.</summary>
    [Fact]
    public void ANewLevelIsCelebratedAndLeadsToItsBenefits()
    {
        var player = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        player.SetMoney(MoneyType.VipPoint, 700);
        player.CalculateVipLevel();
        var popup = _menu.Panels.GetPanelControl<ModuleUiVipLevelUp>(MainMenuPanelType.VipLevelUp)!;
        _menu.Step(3);
        popup.Close();
        popup.Go();
        Assert.Equal("VipLevelUp", _menu.Opened);
        Assert.Equal([150, 15000, 1], MenuScene.Seen<ModuleItemReward>(popup.Object).Select(cell => cell.ItemData.Value));

        _menu.Step(60);
        popup.Go();
        Assert.Equal("MainScreen VipSystem", _menu.Opened);
        Assert.Empty(_menu.Complaints);
    }
}
