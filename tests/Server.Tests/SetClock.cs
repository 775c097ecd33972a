using System.Globalization;

namespace Eightfold.Server.Tests;

/// <summary>It is noon until another day is set.</summary>
internal sealed class SetClock : TimeProvider
{
    private DateTimeOffset _now;

    public SetClock(string date) => Set(date);

    public void Set(string date) => _now = DateTimeOffset.Parse(date + "T12:00Z", CultureInfo.InvariantCulture);

    public override DateTimeOffset GetUtcNow() => _now;
}
