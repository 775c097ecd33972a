namespace Eightfold;

/// <summary>Buttons in the top bar of the home screen: mail, friends, chat and settings.</summary>
public sealed class TopBarButtons : SceneComponent
{
    public void OpenSettings() => MainMenuCanvas.Open(PanelType.HubSettings);

    /// <summary>Reloads the mailbox first, if it is outdated.</summary>
    public void OpenMail()
    {
        FeatureButtonRules.LogPress("mail", 16);
        if (DataAccountPlayer.PlayerMailbox is not { IsOutdated: true }) OpenMailScreen();
        else ModuleUIWaiting.WaitFor(answered => AccountDataHandler.RequestParts(answered, PlayerDataType.MAIL), OpenMailScreen);
    }

    public void OpenFriends()
    {
        FeatureButtonRules.LogPress("friend", 1);
        FriendHelper.OpenFriends();
    }

    public void OpenChat()
    {
        FeatureButtonRules.LogPress("chat", 18);
        // Checks the same condition as the server, which drops messages of players who haven't unlocked the chat.
        var requirements = AssetPaths.FeatureRequirements.Get()!;
        if (requirements.IsUnlocked(FeatureType.CHAT, DataAccountPlayer.Account)) MainMenuCanvas.Open(PanelType.ChatScreen);
        else Toasts.Show(requirements.GetLockedMessage(FeatureType.CHAT));
    }

    /// <summary>Marks the mailbox as outdated after a purchase, because the server sends a receipt.</summary>
    protected override void OnCreated() => ShopSignals.StorePurchaseCompleted.Listen(this, () =>
    {
        if (DataAccountPlayer.PlayerMailbox is { } mails) mails.HasUnfetchedPurchaseMail = true;
    });

    private static void OpenMailScreen() => MainMenuCanvas.Open(PanelType.MailScreen);
}
