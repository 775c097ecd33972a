namespace Eightfold;

/// <summary>Tab of a dungeon, with the number of tickets left.</summary>
public sealed class DungeonButton : SceneComponent
{
    [FromTemplate] private Text Tickets { get; set; } = null!;

    public void ShowTickets(long left) => (Tickets.Content, Tickets.Color) = ($"{left}", left > 0 ? TextColors.Secondary : TextColors.Bad);
}
