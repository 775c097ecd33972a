/*
 * Checks how CSV text is split into cells, and that each record keeps the line on which it starts.
 */
namespace Eightfold.Engine.Tests;

public class CsvParserTests
{
    [Fact]
    public void QuotedCellsCanContainCommasQuotesAndLineBreaks()
    {
        var lines = CsvParser.Parse("id,name\r\n1,\"a \"\"small\"\", red\nstone\"\r\n\r\n2,\n", "t.csv", problem => Assert.Fail(problem)).ToList();
        Assert.Equal([1, 2, 5], lines.ConvertAll(line => line.Line));
        Assert.Equal([["id", "name"], ["1", "a \"small\", red\nstone"], ["2", ""]], lines.ConvertAll(line => line.Cells));
    }

    [Fact]
    public void UnclosedQuoteIsReported()
    {
        var problems = new List<string>();
        // Reported where the quote opens, not where the text ends.
        Assert.NotEmpty(CsvParser.Parse("id,name\n1,a\n2,\"b\n3,c\n", "t.csv", problems.Add).ToList());
        Assert.Equal(["t.csv(3): a quote is never closed"], problems);
    }
}
