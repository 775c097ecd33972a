namespace Eightfold;

/// <summary>Popup that the player hasn't seen yet. It is saved, so that it opens at the next start if the game was closed before.</summary>
/// <param name="Popup">The panel to open.</param>
/// <param name="Id">Id of the hero or feature that the popup is about.</param>
/// <param name="Skill">Id of the skill that the hero has learned.</param>
public sealed record PendingPopup(PanelType Popup, int Id = 0, int Skill = 0);
