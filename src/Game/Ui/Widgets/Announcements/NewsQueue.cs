namespace Eightfold;

/// <summary>Queue of announcements. Saved on the device, so that each is shown once, even if the player closes the game first.</summary>
public static class NewsQueue
{
    private static PlayerLocalData Local => PlayerLocalData.Instance;

    /// <summary>Saves the announcement and queues its popup.</summary>
    public static void Queue(this PendingPopup news)
    {
        if (!Local.PendingPopups.Contains(news)) Local.PendingPopups.Add(news);
        Local.Save();
        PopupManager_uGUI.Instance.QueuePopup(news.Popup, () => Open(news));
    }

    private static void Open(PendingPopup news)
    {
        if (!Local.PendingPopups.Remove(news)) return;
        Local.Save();
        var popups = PopupManager_uGUI.Instance;
        if (news.Popup == MainMenuPanelType.ReceiveHeroPopup) popups.OpenNewHero(news.Id);
        else if (news.Popup == MainMenuPanelType.AutoUnlockFeature) popups.OpenNewFeature((FeatureType)news.Id);
        else if (news.Popup == MainMenuPanelType.AutoUnlockSkill) popups.OpenNewSkill(news.Id, news.Skill);
        else MainMenuCanvas.Open(news.Popup);
    }
}
