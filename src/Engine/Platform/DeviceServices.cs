namespace Eightfold.Engine;

/// <summary>The services of a phone. Without one, <see cref="LocalServices"/> answers in their place.</summary>
public sealed class DeviceServices
{
    private static readonly LocalServices Local = new();

    public IStore Store { get; set; } = Local;
    public IAds Ads { get; set; } = Local;
    public ISignIn SignIn { get; set; } = Local;
    public IPush Push { get; set; } = Local;
    public IReminders Reminders { get; set; } = Local;
    public IReview Review { get; set; } = Local;
    public IShare Share { get; set; } = Local;
    public IAnalytics Analytics { get; set; } = Local;
    public IAdvertisingId AdvertisingId { get; set; } = Local;
    public IRemoteConfiguration RemoteConfiguration { get; set; } = Local;
    public ICrashReports CrashReports { get; set; } = Local;
}
