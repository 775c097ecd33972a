namespace Eightfold;

/// <summary>A new hero or feature of which the player hasn't heard yet.</summary>
/// <param name="Popup">Which tells it.</param>
/// <param name="Id">The hero or the feature.</param>
public sealed record News(MainMenuPanelType Popup, int Id);
