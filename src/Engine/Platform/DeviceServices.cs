namespace Eightfold.Engine;

/// <summary>
/// Platform services of a phone, such as in-app purchases and push notifications. <see cref="LocalServices"/> is the
/// fallback for each.
/// </summary>
public sealed class DeviceServices(LocalServices local)
{
    public IStore Store { get; set; } = local;
    public IAds Ads { get; set; } = local;
    public ISignIn SignIn { get; set; } = local;
    public IPush Push { get; set; } = local;
    public IReminders Reminders { get; set; } = local;
    public IReview Review { get; set; } = local;
    public IShare Share { get; set; } = local;
    public IAnalytics Analytics { get; set; } = local;
    public IAdvertisingId AdvertisingId { get; set; } = local;
    public IRemoteConfiguration RemoteConfiguration { get; set; } = local;
    public IServiceCheck AvailabilityCheck { get; set; } = local;

    /// <summary>Runs actions once the services are available.</summary>
    public ServiceAvailability Availability => field ??= new ServiceAvailability(this);
}
