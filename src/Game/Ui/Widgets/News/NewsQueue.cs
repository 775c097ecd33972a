namespace Eightfold;

/// <summary>The player hears of news once, also when he closed the game before their turn came.</summary>
public static class NewsQueue
{
    private static PlayerLocalData Local => PlayerLocalData.Instance;

    /// <summary>Tells of it when its turn comes.</summary>
    public static void Queue(this News news)
    {
        if (!Local.Untold.Contains(news)) Local.Untold.Add(news);
        Local.Save();
        PopupManager_uGUI.Instance.QueueShowPopup(news.Popup, () => Tell(news));
    }

    private static void Tell(News news)
    {
        if (!Local.Untold.Remove(news)) return;
        Local.Save();
        if (news.Popup == MainMenuPanelType.ReceiveHeroPopup) PopupManager_uGUI.Instance.OpenReceiveHero(news.Id);
        else PopupManager_uGUI.Instance.OpenModuleUnlockFeature((FeatureType)news.Id);
    }
}
