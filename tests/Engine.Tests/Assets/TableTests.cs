/*
 * Reads CSV tables into objects through the Column attributes and checks the values, and also that
 * a mistake is reported with its line while the remaining rows still load.
 */
using Eightfold.Engine;

namespace Eightfold.Engine.Tests;

public class TableTests
{
    private enum Kind { Coin, Gem }

    /// <summary>
    /// Mixes the kinds of members that can be filled: properties, one of them with a private
    /// setter, and fields, one of them private.
    /// </summary>
    private sealed class Row
    {
        [Column("id")] public int Id { get; set; }
        [Column("name")] private string _name = "";
        [Column("price")] public float? Price { get; private set; }
        [Column("kind")] public Kind Kind { get; set; }
        [Column("levels")] public int[] Levels = [];
        [Column("note", Optional = true)] public string Note = "none";
        public string Name => _name;
    }

    [Fact]
    public void RowsFillTheirMembers()
    {
        // Columns are matched by name, in any order, and "unused" belongs to no member. The
        // optional "note" is missing, so its initial value stays, without a problem.
        var rows = Read("id,kind,name,price,levels,unused\r\n1,gem,\"a \"\"small\"\", red\nstone\",1.5,1;2;3,x\r\n\r\n2,coin,gold,,,", out var problems);
        Assert.Empty(problems);
        Assert.Equal(2, rows.Count);
        Assert.Equal((1, Kind.Gem, "a \"small\", red\nstone", 1.5f, "none"), (rows[0].Id, rows[0].Kind, rows[0].Name, rows[0].Price, rows[0].Note));
        Assert.Equal([1, 2, 3], rows[0].Levels);
        // An empty cell gives null for a nullable number.
        Assert.Equal((2, "gold", null), (rows[1].Id, rows[1].Name, rows[1].Price));
    }

    [Theory]
    [InlineData("id,name,price,kind,levels\n1,\"two\nlines\",1,coin,\n2,b,\"1,5\",coin,", "t.csv(4): \"1,5\" is no number for price")]
    [InlineData("id,name,price,kind,levels\nx,b,1,coin,", "t.csv(2): \"x\" is no whole number for id")]
    [InlineData("id,name,kind,levels\n1,b,coin,", "t.csv(1): there is no column \"price\"")]
    [InlineData("id,name,price,kind,levels\n1,b,1,coin,\n2,\"b,1,coin,\n", "t.csv(3): a quote is never closed")]
    public void AMistakeIsNamedAndTheRestIsRead(string text, string problem)
    {
        Assert.NotEmpty(Read(text, out var problems));
        Assert.Equal([problem], problems);
    }

    private static List<Row> Read(string text, out List<string> problems)
    {
        problems = [];
        return Table.Read<Row>(text, "t.csv", problems.Add);
    }
}
