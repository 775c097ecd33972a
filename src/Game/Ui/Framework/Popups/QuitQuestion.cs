/*
 * Closes the toast first, then opens a yes/no notification that is given GameApp.QuitGame as its
 * action.
 */
namespace Eightfold;

public static class QuitQuestion
{
    /// <summary>Asks whether to leave the game.</summary>
    public static void AskQuit()
    {
        PopupManager.Instance.CloseToast();
        PopupManager.Instance.OpenNotification(TextKeys.ARE_YOU_SURE_TO_EXIT_GAME.Localize(), GameApp.QuitGame, isYesNo: true);
    }
}
