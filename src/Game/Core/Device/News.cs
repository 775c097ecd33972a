namespace Eightfold;

/// <summary>Something new of which the player hasn't heard yet.</summary>
/// <param name="Popup">Which tells it.</param>
/// <param name="Id">The hero or the feature.</param>
/// <param name="Skill">What the hero has learned.</param>
public sealed record News(MainMenuPanelType Popup, int Id = 0, int Skill = 0);
