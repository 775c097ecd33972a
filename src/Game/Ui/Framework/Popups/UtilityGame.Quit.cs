/*
 * Closes the current toast at once, then opens a yes/no notification that is given QuitGame as its
 * action.
 */
namespace Eightfold;

public static partial class UtilityGame
{
    /// <summary>Asks whether to leave the game.</summary>
    public static void AskQuit()
    {
        PopupManager_uGUI.Instance.CloseToastImmediate();
        PopupManager_uGUI.Instance.OpenNotification(Keys.ARE_YOU_SURE_TO_EXIT_GAME.Localize(), QuitGame, isYesNo: true);
    }
}
