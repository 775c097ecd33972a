/*
 * Lists the commands that try out random draws many times or write statistics to files. The
 * drawing commands only pass on which draw is meant and how often to repeat it; DrawStatistics and
 * PrizeStatistics do the rest. The export commands take no values and close the board.
 */
using static Eightfold.BoardPage;
using static Eightfold.CheatDataType;

namespace Eightfold;

/// <summary>Statistics of random draws, drops and levels, shown on the board or exported as CSV files.</summary>
public static partial class BoardLines
{
    /// <summary>
    /// Chosen by unique id, because two pieces of the same kind can carry different bonuses.
    /// </summary>
    private static CheatParam Piece => new("piece") { Choices = static _ => BoardChoices.All.OwnPieces() };

    /// <summary>
    /// Declared two bytes wide, unlike Times; the default of 10,000 fits into that.
    /// </summary>
    private static CheatParam Turns => new("times", ByteCount: 2, Default: 10_000);

    private static CheatParam Times => new("times", Default: 1000);

    /// <summary>
    /// Where both are used, Piece must stay before Times, as the commands read the piece from
    /// values[0] and the count from values[1].
    /// </summary>
    private static BoardLine[] OfDraws =>
    [
        new(Draws, "Draw other bonuses", values => DrawStatistics.Ask(ITEM_SUB_OPT_RESET, (int)values[0], (int)values[1]), Piece, Times),
        new(Draws, "Draw other numbers", values => DrawStatistics.Ask(ITEM_VALUE_RESET, (int)values[0], (int)values[1]), Piece, Times),
        new(Draws, "Turn the wheel of the peach garden",
            values => PrizeStatistics.Spin(LiveEvents.CelestialHaven, OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN, (int)values[0]), Turns),
        new(Draws, "Turn the wheel in the ice", values =>
            PrizeStatistics.Spin(LiveEvents.FrozenSpin, OpCode.EVENT_FROZEN_LUCKY_SPIN_FAKE_SPIN, (int)values[0]), Turns),
        new(Draws, "Open Easter eggs", values => PrizeStatistics.Open(LiveEvents.EggHunt, OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE, (int)values[0]), Times),
        new(Draws, "Open the secret box", values => PrizeStatistics.Open(LiveEvents.SecretBox, OpCode.FAKE_EVENT_SECRET_BOX_CHECK_RATE, (int)values[0]), Times),
        new(Events, "Easter eggs found today", values => PrizeStatistics.FindEggs((int)values[0]), new CheatParam("number", Default: 3)),
        new(Draws, "The last draws as a file", _ => DrawStatistics.Export()) { IsLeaving = true },
        new(Draws, "The gear in the bag as a file", _ => BagStatistics.Export()) { IsLeaving = true },
        new(Draws, "How heroes grow, as a file", _ => GrowthStatistics.Export()) { IsLeaving = true },
        new(Draws, "Where things come from, as a file", _ => DropStatistics.Export()) { IsLeaving = true },
    ];
}
