namespace Eightfold;

/// <summary>The way to the player's friends.</summary>
public static class FriendHelper
{
    /// <summary>What is old, or has news, is fetched first.</summary>
    public static void OnClickFriend()
    {
        if (DataAccountPlayer.PlayerFriendBox is { IsOutdated: false } friends && !friends.Invalid()) Open();
        else ModuleUIWaiting.WaitFor(answered => AccountDataHandler.GetPlayerData(answered, PlayerDataType.FRIEND), Open);
    }

    private static void Open() => MainMenuCanvas.Open(MainMenuPanelType.FriendScreen);
}
