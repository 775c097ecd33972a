/*
 * Runs random draws in bulk or exports statistics, as commands for the list that CheatCommands.All
 * caches and GetPage filters by page. A command receives its parameters as an array of long in the
 * order they are declared, and passes them on as int to the statistics classes, which do the work.
 * Parameters that several commands share are declared once above the list.
 */
using static Eightfold.CheatPage;
using static Eightfold.CheatDataType;

namespace Eightfold;

/// <summary>Statistics of random draws, drops and levels, shown on the board or exported as CSV files.</summary>
public static partial class CheatCommands
{
    private static CheatParam GearParameter => new("piece") { Choices = static _ => CheatChoices.Instance.OwnGearWithBonuses() };

    /// <summary>
    /// The default of 10,000 needs two bytes, since one byte holds only 256 different values.
    /// </summary>
    private static CheatParam SpinCountParameter => new("times", ByteCount: 2, Default: 10_000);

    /// <summary>
    /// Its index depends on the command: values[1] after GearParameter, values[0] where it stands
    /// alone, as for the boxes.
    /// </summary>
    private static CheatParam RepeatCountParameter => new("times", Default: 1000);

    /// <summary>
    /// The first two commands differ only in the cheat they hand to Simulate. The exports declare
    /// no parameters, so they ignore the array.
    /// </summary>
    private static CheatCommand[] StatisticsCommands =>
    [
        new(Draws, "Draw other bonuses", values => RerollStatistics.Simulate(ITEM_SUB_OPT_RESET, (int)values[0], (int)values[1]), GearParameter,
            RepeatCountParameter),
        new(Draws, "Draw other numbers", values => RerollStatistics.Simulate(ITEM_VALUE_RESET, (int)values[0], (int)values[1]), GearParameter,
            RepeatCountParameter),
        new(Draws, "Turn the wheel of the peach garden",
            values => PrizeStatistics.SimulateSpins(LiveEvents.CelestialHaven, OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN, (int)values[0]), SpinCountParameter),
        new(Draws, "Turn the wheel in the ice", values =>
            PrizeStatistics.SimulateSpins(LiveEvents.FrozenSpin, OpCode.EVENT_FROZEN_LUCKY_SPIN_FAKE_SPIN, (int)values[0]), SpinCountParameter),
        new(Draws, "Open Easter eggs", values => PrizeStatistics.SimulateBoxes(LiveEvents.EggHunt, OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE, (int)values[0]),
            RepeatCountParameter),
        new(Draws, "Open the secret box",
            values => PrizeStatistics.SimulateBoxes(LiveEvents.SecretBox, OpCode.FAKE_EVENT_SECRET_BOX_CHECK_RATE, (int)values[0]), RepeatCountParameter),
        new(Events, "Easter eggs found today", values => PrizeStatistics.SetFoundEggs((int)values[0]), new CheatParam("number", Default: 3)),
        new(Draws, "The last draws as a file", _ => RerollStatistics.Export()) { ClosesBoard = true },
        new(Draws, "The gear in the bag as a file", _ => BagStatistics.Export()) { ClosesBoard = true },
        new(Draws, "How heroes grow, as a file", _ => GrowthStatistics.Export()) { ClosesBoard = true },
        new(Draws, "Where things come from, as a file", _ => ItemSourceStatistics.Export()) { ClosesBoard = true },
    ];
}
