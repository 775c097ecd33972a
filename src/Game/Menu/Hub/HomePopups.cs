namespace Eightfold;

/// <summary>What opens by itself when the player comes back to the home screen: one thing at a time, the first that is due.</summary>
internal static class HomePopups
{
    private static readonly (Func<bool> IsDue, Action Open)[] All =
    [
        (() => Local.CanShowRating(), () =>
        {
            Ask(RatingType.Store);
            Local.LastTimeShowRating = GameManager.GetCurrentTime();
        }),
        (() => Local.CanShowFacebookRating(), () =>
        {
            Ask(RatingType.Facebook);
            Local.LastTimeShowFacebookRating = GameManager.GetCurrentTime();
        }),
    ];

    private static PlayerLocalData Local => DataAccountPlayer.PlayerLocalData;

    private static PanelUGUIControl? Panels => MainMenuCanvas.Instance?.ControllerPanel;

    /// <summary>To be called when the home screen has been seen for a moment.</summary>
    public static void Show()
    {
        if (!TutorialManager.IsAllTutorialCompleted || Panels.OrNull()?.CurrentWindow != MainMenuPanelType.MainScreen) return;
        Array.Find(All, popup => popup.IsDue()).Open?.Invoke();
    }

    private static void Ask(RatingType type) => ((ModuleUIRating)Panels!.OpenPopupAndKeepParent(MainMenuPanelType.Rating)!).Init(type);
}
