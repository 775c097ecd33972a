using System.Globalization;

namespace Eightfold.Server.Tests;

/// <summary>Clock that only moves when the test sets it. Starts at noon.</summary>
internal sealed class ManualClock : TimeProvider
{
    private DateTimeOffset _now;

    public ManualClock(string date) => Set(date);

    public void Set(string date, string time = "12:00") => _now = DateTimeOffset.Parse($"{date}T{time}Z", CultureInfo.InvariantCulture);

    public void Advance(TimeSpan time) => _now += time;

    public override DateTimeOffset GetUtcNow() => _now;
}
