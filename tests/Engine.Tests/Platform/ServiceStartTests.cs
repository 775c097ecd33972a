/*
 * Checks that callbacks given to RunWhenReady wait for a successful service check, survive a
 * failed one and run in the order they were registered. A fake check counts its calls and lets the
 * test decide when and how each one ends.
 */
namespace Eightfold.Engine.Tests;

public sealed class ServiceStartTests
{
    /// <summary>Callbacks stay registered after a failed check, and an exception in one of them doesn't stop the others.</summary>
    [Fact]
    public void CallbacksRunInOrderOnceServicesAreAvailable()
    {
        using var world = new TestWorld();
        var check = new FakeServiceCheck();
        World.Device.Services.AvailabilityCheck = check;
        var calls = new List<string>();
        var availability = World.Device.Services.Availability;
        availability.RunWhenReady(() => calls.Add("first"));
        availability.RunWhenReady(() => throw new InvalidOperationException("as planned"));
        // Both callbacks share the check that is still running.
        Assert.Equal(1, check.CheckCount);
        check.Complete("outdated");
        Assert.Empty(calls);

        // The failed check has ended, so a new registration starts another one.
        availability.RunWhenReady(() => calls.Add("last"));
        Assert.Equal(2, check.CheckCount);
        check.Complete(null);
        // Services are available by now, so this runs at once without a third check.
        availability.RunWhenReady(() => calls.Add("late"));
        Assert.Equal(["first", "last", "late"], calls);
        Assert.Equal(2, check.CheckCount);
    }

    private sealed class FakeServiceCheck : IServiceCheck
    {
        public int CheckCount { get; private set; }

        /// <summary>
        /// Holds the callback of the latest check. Passing null reports success, and a text reports
        /// the problem.
        /// </summary>
        public Action<string?> Complete { get; private set; } = _ => { };

        public void CheckAndFixDependencies(Action<string?> done) => (CheckCount, Complete) = (CheckCount + 1, done);
    }
}
