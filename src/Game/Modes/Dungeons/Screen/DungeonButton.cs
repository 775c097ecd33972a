namespace Eightfold;

/// <summary>The tab of a dungeon, with what is left to go there.</summary>
public sealed class DungeonButton : SceneComponent
{
    [FromTemplate] private Text Tickets { get; set; } = null!;

    public void ShowTickets(long left) => (Tickets.Content, Tickets.Color) = ($"{left}", left > 0 ? Ink.Pale : Ink.Bad);
}
