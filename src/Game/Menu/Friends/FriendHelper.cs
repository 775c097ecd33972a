namespace Eightfold;

/// <summary>Opens the friends screen, from any menu.</summary>
public static class FriendHelper
{
    /// <summary>Opens the friends screen. Reloads the friend list first if it is missing, has changed on the server, or is too old.</summary>
    public static void OpenFriends()
    {
        if (DataAccountPlayer.PlayerFriendBox is { IsOutdated: false } friends && !friends.IsOutdated()) Open();
        else ModuleUIWaiting.WaitFor(answered => AccountDataHandler.RequestParts(answered, PlayerDataType.FRIEND), Open);
    }

    private static void Open() => MainMenuCanvas.Open(PanelType.FriendScreen);
}
