namespace Eightfold;

/// <summary>The small ways from the top of the home screen: letters, friends, what is said, and the settings.</summary>
public sealed class HomeButtons : SceneComponent
{
    public void OpenSettings() => MainMenuCanvas.Open(MainMenuPanelType.SettingOnMain);

    /// <summary>News are fetched first.</summary>
    public void OpenMail()
    {
        HomeWay.Note("mail", 16);
        if (DataAccountPlayer.PlayerMailbox is not { IsOutdated: true }) OpenMailScreen();
        else ModuleUIWaiting.WaitFor(answered => AccountDataHandler.GetPlayerData(answered, PlayerDataType.MAIL), OpenMailScreen);
    }

    public void OpenFriends()
    {
        HomeWay.Note("friend", 1);
        FriendHelper.OnClickFriend();
    }

    public void OpenChat()
    {
        HomeWay.Note("chat", 18);
        // As the server sees it: what a newcomer says there nobody hears yet.
        var required = Loaders.FeatureRequiredConfigAsset.Get()!;
        if (required.IsUnlocked(FeatureType.CHAT, DataAccountPlayer.Own)) MainMenuCanvas.Open(MainMenuPanelType.ChatScreen);
        else AndroidUtils.ShowToast(required.GetNoticeCantPlay(FeatureType.CHAT));
    }

    /// <summary>What was bought may have brought a letter.</summary>
    protected override void OnCreated() => ShopSignals.PurchaseSuccess.Listen(this, () =>
    {
        if (DataAccountPlayer.PlayerMailbox is { } mails) mails.IsNewPurchase = true;
    });

    private static void OpenMailScreen() => MainMenuCanvas.Open(MainMenuPanelType.MailScreen);
}
