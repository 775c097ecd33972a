namespace Eightfold.Tests;

public class AppTests
{
    [Fact]
    public void FeedbackGivesTheTrackerNoOrders()
    {
        using var world = new GameWorld();
        var query = FeedbackIssue.Address("Great & fun #1\n/close\r\n/assign @me").Split('?')[1].Split('&');
        Assert.Equal(2, query.Length);
        var body = Uri.UnescapeDataString(query[1]["description=".Length..]);
        Assert.StartsWith("> Great & fun #1\n> /close\n> /assign @me  \n", body);
        Assert.Equal(["/label ~UserFeedback"], body.Split('\n').Where(line => line.StartsWith('/')));
    }
}
