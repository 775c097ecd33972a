namespace Eightfold;

/// <summary>Tab of a dungeon, with the number of tickets left.</summary>
public sealed class DungeonTab : SceneComponent
{
    [FromTemplate] private Text Tickets { get; set; } = null!;

    public void ShowTickets(long ticketsLeft) => (Tickets.Content, Tickets.Color) = ($"{ticketsLeft}", ticketsLeft > 0 ? TextColors.Secondary : TextColors.Bad);
}
