namespace Eightfold;

/// <summary>Queue of announcements. Saved on the device, so that each is shown once, even if the player closes the game first.</summary>
public static class NewsQueue
{
    private static PlayerLocalData LocalData => PlayerLocalData.Instance;

    /// <summary>Saves the announcement and queues its popup.</summary>
    public static void Queue(this PendingPopup news)
    {
        if (!LocalData.PendingPopups.Contains(news)) LocalData.PendingPopups.Add(news);
        LocalData.Save();
        PopupManager.Instance.QueuePopup(news.Popup, () => Open(news));
    }

    private static void Open(PendingPopup news)
    {
        if (!LocalData.PendingPopups.Remove(news)) return;
        LocalData.Save();
        var popups = PopupManager.Instance;
        if (news.Popup == PanelType.ReceiveHeroPopup) popups.OpenNewHero(news.Id);
        else if (news.Popup == PanelType.FeatureUnlocked) popups.OpenNewFeature((FeatureType)news.Id);
        else if (news.Popup == PanelType.SkillUnlocked) popups.OpenNewSkill(news.Id, news.Skill);
        else MainMenuCanvas.Open(news.Popup);
    }
}
