/*
 * Checks that the stage panel charges the stamina price once per battle and leads to the shop if
 * it can't be paid. The account is prepared on the server and loaded before the hub opens. The
 * test then changes the client's stamina, clicks the fight button and compares the balance on both
 * sides.
 */
namespace Eightfold.Server.Tests;

/// <summary>Starting a battle from the stage panel, against a real server.</summary>
public sealed class StagePanelTests : ClientServerTestBase
{
    private const int StageId = 110102;

    /// <summary>Exactly enough stamina starts one battle, even after a double click. With one point too little, the shop opens.</summary>
    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(2, 0, 1)]
    [InlineData(1, -1, 1)]
    public void BattleIsPaidOnceOrShopOpens(int affordableBattles, int extraStamina, int remainingBattles)
    {
        using var server = StartServer();
        LogIn();
        var (price, player) = (AssetPaths.StageDefinition.Get(StageId)!.StaminaCost, NetworkController.ConnectionHandler!.PlayerId);
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(player)!;
            // Unlocks the stage under test, which follows the first one.
            account.Get<PlayerCampaign>().RecordVictory(CampaignConfig.FirstStageId, questMask: 1);
            // With price p, the three cases start with p, 2p and p - 1 points, and should end with
            // 0, p and p - 1.
            account.Info.Money[MoneyType.Stamina] = affordableBattles * price + extraStamina;
        });
        FetchAccount(PlayerDataType.BASIC_INFO, PlayerDataType.CAMPAIGN);
        EnterHub();

        var panel = MainMenuCanvas.Open<StageDetailsPopup>(PanelType.StageInfoPopup)!;
        panel.Show(StageId);
        Assert.Equal((extraStamina >= 0, true), (IsEnoughAfterChange(0), IsEnoughAfterChange(1)));
        // Takes back the point added by the line above, so that client and server agree again
        // before the click.
        IsEnoughAfterChange(-1);
        panel.OnClickFight();
        // No frame passes between the clicks, so the second comes before the first can be
        // answered.
        if (extraStamina == 0) panel.OnClickFight();
        Game.StepUntil(() => extraStamina < 0
            ? MainMenuCanvas.Instance?.Panels.CurrentPanel == PanelType.ShopScreen
            : ManagerModeBase.Instance is { IsFightInactive: false });
        Assert.Equal(remainingBattles * price + extraStamina, server.Accounts.Open(player)!.Info.Money[MoneyType.Stamina]);
        Assert.Equal(remainingBattles * price + extraStamina, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Stamina));

        // Simulates stamina regeneration while the panel is open.
        bool IsEnoughAfterChange(int stamina)
        {
            var info = DataAccountPlayer.PlayerBasicInfo!;
            info.Money[MoneyType.Stamina] += stamina;
            // The panel only updates its text when it is notified of the change. The text's colour
            // then shows whether the stamina is enough.
            info.ReactivePlayerInfo!.OnInfoChanged(info);
            return MenuPanel.Find(panel.Object, "fightStaminaText")!.Get<Text>()!.Color == TextColors.OnGold;
        }
    }
}
