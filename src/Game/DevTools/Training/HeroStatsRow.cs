/*
 * Writes the given texts into the row's cells by position and shows or hides its stripe.
 */
namespace Eightfold;

/// <summary>Row in the table of stats.</summary>
public sealed class HeroStatsRow : SceneComponent
{
    public Text[] Cells { get; set; } = [];

    [FromTemplate] private SceneObject Stripe { get; set; } = null!;

    public void Show(bool isStriped, params ReadOnlySpan<string> contents)
    {
        Stripe.ActiveSelf = isStriped;
        // Needs a text for each cell; extra texts are ignored.
        for (var i = 0; i < Cells.Length; i++) Cells[i].Content = contents[i];
    }
}
