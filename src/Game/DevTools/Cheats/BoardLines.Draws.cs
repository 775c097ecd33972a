using static Eightfold.BoardPage;
using static Eightfold.CheatDataType;

namespace Eightfold;

/// <summary>What comes of luck and of levels, counted: on the board, and in files for spreadsheets.</summary>
public static partial class BoardLines
{
    private static BoardValue Piece => new("piece") { Choices = BoardChoices.OwnPieces };

    private static BoardValue Times => new("times", Preset: 1000);

    private static BoardLine[] OfDraws =>
    [
        new(Draws, "Draw other bonuses", values => DrawStatistics.Ask(ITEM_SUB_OPT_RESET, (int)values[0], (int)values[1]), Piece, Times),
        new(Draws, "Draw other numbers", values => DrawStatistics.Ask(ITEM_VALUE_RESET, (int)values[0], (int)values[1]), Piece, Times),
        new(Draws, "The last draws as a file", _ => DrawStatistics.Export()) { IsLeaving = true },
        new(Draws, "The gear in the bag as a file", _ => BagStatistics.Export()) { IsLeaving = true },
        new(Draws, "How heroes grow, as a file", _ => GrowthStatistics.Export()) { IsLeaving = true },
    ];
}
