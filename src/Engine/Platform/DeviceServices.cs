namespace Eightfold.Engine;

/// <summary>The services of a phone. Without one, <see cref="LocalServices"/> answers in their place.</summary>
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
    public IServiceCheck Check { get; set; } = local;

    /// <summary>What needs them begins here.</summary>
    public ServiceStart Start => field ??= new ServiceStart(this);
}
