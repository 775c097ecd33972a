/*
 * Checks how table text becomes typed values: numbers, costs, rewards, stats and groups of rows.
 * Most tests pass a short text to Sheet.Read and examine the rows. Those that load assets or
 * expect a logged problem create a GameWorld first, because it supplies World.Assets and collects
 * the messages.
 */
using System.Globalization;

namespace Eightfold.Tests;

public class SheetTests
{
    [Theory]
    [InlineData("en-US")]
    [InlineData("vi-VN")]
    public void NumbersAreParsedIndependentlyOfCulture(string culture)
    {
        var previousCulture = CultureInfo.CurrentCulture;
        // Vietnamese writes a comma as the decimal separator, so parsing 1.5 by the current
        // culture would fail or give another number. The finally block restores the culture for
        // later code on this thread.
        CultureInfo.CurrentCulture = new CultureInfo(culture);
        try
        {
            var row = Sheet.Read("rate,money_type,money_value\n1.5,-1,0\n", "test.csv")[0];
            Assert.Equal(1.5f, row.Float("rate"));
            Assert.True(row.Cost().IsPaidByAd);
        }
        finally
        {
            CultureInfo.CurrentCulture = previousCulture;
        }
    }

    [Fact]
    public void DamagedTableIsRejected()
    {
        using var world = new GameWorld();
        World.Assets.TextOverride = static file => file == "conf/spoilt.csv" ? "\uFFFDq\uFFFD,\u0002\n7,\uFFFD" : null;
        Assert.Null(World.Assets.Get<InventorySlotData>("conf/spoilt"));
        Assert.Contains(world.LoggedProblems, line => line.Contains("damaged"));
    }

    [Fact]
    public void RewardsAreReadFromPlainAndNumberedColumns()
    {
        using var world = new GameWorld();
        var rows = Sheet.Read("""
            day,res_type,res_value,res_type_0,res_id_0,res_value_0,res_type_7
            1,3,50,Money,1,20,
            ,2,5000000000,Nonsense,1,20,2
            2,,,,,,
            """, "test.csv");
        // Without an id column, experience gets id -1, and the empty res_type_7 gives no reward.
        Assert.Equal(["50 HeroExp -1", "20 Money 1"], rows[0].Rewards().ConvertAll(reward => reward.ToString()));
        Assert.Equal(["5000000000 Money 0", "0 Money 0"], rows[1].Rewards().ConvertAll(reward => reward.ToString()));
        Assert.Contains(world.LoggedProblems, line => line.StartsWith("test.csv(3)"));
        // The blank day puts the second row in the group of the first.
        Assert.Equal([2, 1], Sheet.Group(rows, "day").ConvertAll(group => group.Count));
    }

    /// <summary>An invalid cell is skipped, so that the unit gets the default speed instead of none.</summary>
    [Fact]
    public void StatsWithoutValidNumberAreSkipped()
    {
        using var world = new GameWorld();
        var row = Sheet.Read("walk_speed,health,attack,move_speed,armor\n2,10,,fast,0\n", "test.csv")[0];
        // The empty attack cell is skipped silently and "fast" is reported, but an armor of 0 is a
        // valid number and stays. The result doesn't follow the order of the columns.
        Assert.Equal([new(StatType.Health, 10), new(StatType.PhysicalDefense, 0), new(StatType.WalkSpeed, 2)], row.Stats());
        Assert.Contains("move_speed", Assert.Single(world.LoggedProblems));
    }

    [Fact]
    public void RewardValueMayExceedIntRange()
    {
        // The value exceeds the int maximum of 2,147,483,647, so it must stay a long from JSON to
        // Resource.
        Assert.Equal(5_000_000_000, Json.Read<MailAttachment>("""{"0":2,"1":0,"2":5000000000}""")!.ToResource().Value);
    }
}
