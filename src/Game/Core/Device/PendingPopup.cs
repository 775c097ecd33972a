namespace Eightfold;

/// <summary>Popup that the player hasn't seen yet. It is saved, so it also opens if the game was closed before its turn came.</summary>
/// <param name="Popup">The panel to open.</param>
/// <param name="Id">The hero or the feature that it is about.</param>
/// <param name="Skill">The skill that the hero has learned.</param>
public sealed record PendingPopup(MainMenuPanelType Popup, int Id = 0, int Skill = 0);
