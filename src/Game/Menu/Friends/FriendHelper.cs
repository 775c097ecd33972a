namespace Eightfold;

/// <summary>Opens the friends screen.</summary>
public static class FriendHelper
{
    /// <summary>Loads the friend list first if it is missing, outdated or invalid.</summary>
    public static void OpenFriends()
    {
        if (DataAccountPlayer.PlayerFriendBox is { IsOutdated: false } friends && !friends.IsOutdated()) Open();
        else ModuleUIWaiting.WaitFor(answered => AccountDataHandler.RequestParts(answered, PlayerDataType.FRIEND), Open);
    }

    private static void Open() => MainMenuCanvas.Open(MainMenuPanelType.FriendScreen);
}
