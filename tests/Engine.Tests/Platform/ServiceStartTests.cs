namespace Eightfold.Engine.Tests;

public sealed class ServiceStartTests
{
    /// <summary>Callbacks stay registered after a failed check, and an exception in one of them doesn't stop the others.</summary>
    [Fact]
    public void AllWhoWaitBeginInTheirOrderOnceTheServicesAreThere()
    {
        using var world = new TestWorld();
        var check = new Check();
        World.Device.Services.Check = check;
        var begun = new List<string>();
        var start = World.Device.Services.Availability;
        start.WhenReady(() => begun.Add("first"));
        start.WhenReady(() => throw new InvalidOperationException("as planned"));
        Assert.Equal(1, check.Asked);
        check.Done("outdated");
        Assert.Empty(begun);

        start.WhenReady(() => begun.Add("last"));
        Assert.Equal(2, check.Asked);
        check.Done(null);
        start.WhenReady(() => begun.Add("late"));
        Assert.Equal(["first", "last", "late"], begun);
        Assert.Equal(2, check.Asked);
    }

    private sealed class Check : IServiceCheck
    {
        public int Asked { get; private set; }

        public Action<string?> Done { get; private set; } = _ => { };

        public void CheckAndFixDependencies(Action<string?> done) => (Asked, Done) = (Asked + 1, done);
    }
}
