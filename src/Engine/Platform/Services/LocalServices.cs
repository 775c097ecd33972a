/*
 * Answers the calls of the service interfaces on the spot, by writing log lines and handing fixed
 * results to the callbacks. Callbacks and the purchase event run inside the call itself, so a
 * caller must have its own state ready before it calls. The state kept here is the configuration
 * defaults and a purchase counter, and both end with the instance. Log lines go through the
 * private LogEvent, which puts the name of the service in front.
 */
using System.Globalization;

namespace Eightfold.Engine;

/// <summary>Fallback for machines without platform services: succeeds immediately, and logs most calls.</summary>
public sealed class LocalServices : IStore, IAds, ISignIn, IPush, IReminders, IReview, IShare, IAnalytics,
    IAdvertisingId, IRemoteConfiguration, IServiceCheck
{
    private readonly Dictionary<string, string> _configuration = [];
    /// <summary>
    /// Part of each transaction name, as the time in it is only exact to the second.
    /// </summary>
    private int _purchaseCount;

    public event Action<Purchase>? Purchased;

    public void RegisterProducts(IEnumerable<string> products, Action<bool> done)
    {
        LogEvent("store", $"opens with {products.Count()} products");
        done(true);
    }

    /// <summary>
    /// Null tells the caller that the store doesn't have the product, yet Buy still sells it.
    /// </summary>
    public string? GetPrice(string product) => null;

    public void Buy(string product, Action<string>? failed = null)
    {
        LogEvent("store", $"sells {product}");
        var now = DateTime.UtcNow;
        // Two purchases within the same second end in -1 and -2, so their transactions differ.
        // Without a subscriber the purchase is lost, as nothing stores it for RestorePurchases.
        Purchased?.Invoke(new Purchase(product, $"local-{now:yyyyMMddHHmmss}-{++_purchaseCount}", "", now, IsTest: true));
    }

    public void ConfirmPurchase(Purchase purchase) => LogEvent("store", $"settles {purchase.Product}, {purchase.Transaction}");

    public void RestorePurchases() => LogEvent("store", "restores");

    public bool IsReady => true;

    public void LoadAd(Action<bool> done) => done(true);

    public void ShowAd(string placement, Action<AdResult> done, Action<double> onRevenue)
    {
        LogEvent("ads", $"shows {placement}");
        // Revenue is reported before the result, so it's already known when the caller continues
        // in done.
        onRevenue(0);
        done(AdResult.Watched);
    }

    public void SignIn(string provider, Action<SignedInUser> done, Action<string> failed)
    {
        LogEvent("sign-in", provider);
        // The identifier comes from the device, so each provider yields the same user.
        done(new SignedInUser(provider, World.Device.Id, "Player", ""));
    }

    public void SignInByDevice(Action<SignedInUser?> done) => done(null);

    public void SignOut(string provider) => LogEvent("sign-in", $"leaves {provider}");

    public void PostScore(string provider, string leaderboard, long score) => LogEvent("sign-in", $"{score} for {leaderboard} of {provider}");

    public void ShowLeaderboard(string provider, string leaderboard) =>
        LogEvent("sign-in", $"shows {(leaderboard.Length > 0 ? leaderboard : "all boards")} of {provider}");

    public void ShowAchievements(string provider) => LogEvent("sign-in", $"shows the achievements of {provider}");

    /// <summary>
    /// The invariant culture keeps the decimal point on every machine: 12.5 is never logged as
    /// 12,5.
    /// </summary>
    public void ReportProgress(string provider, string achievement, double progress) =>
        LogEvent("sign-in", string.Create(CultureInfo.InvariantCulture, $"{progress} % of {achievement} of {provider}"));

    public void GetPushToken(Action<string?> done) => done(null);

    public void SubscribeToTopic(string topic) => LogEvent("push", $"hears {topic}");

    public void UnsubscribeFromTopic(string topic) => LogEvent("push", $"no longer hears {topic}");

    public void AddChannel(string id, string name, string description) => LogEvent("reminder", $"channel {id}: {name}");

    public void ScheduleReminders(IReadOnlyCollection<Reminder> reminders) => LogEvent("reminder", $"{reminders.Count} scheduled");

    public void CancelReminders() => LogEvent("reminder", "all cancelled");

    public void RequestRating(Action done)
    {
        LogEvent("review", "asked");
        done();
    }

    public void OpenStorePage(string app) => LogEvent("review", $"page of {app}");

    public void Share(string subject, string text, string? imagePath = null) =>
        LogEvent("share", $"{subject}: {text} {imagePath}");

    public void LogEvent(string eventName, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        var line = eventName;
        foreach (var (name, value) in parameters) line += string.Create(CultureInfo.InvariantCulture, $" {name}={value}");
        // Two strings select the private overload, since a string isn't a name and value pair; the
        // method doesn't call itself here.
        LogEvent("analytics", line);
    }

    public string InstallId => "";

    public void SetUserProperty(string name, string value) => LogEvent("analytics", $"user {name}={value}");

    public void Get(Action<string?> done) => done(null);

    public void SetDefaults(IReadOnlyDictionary<string, string> values)
    {
        // Merges into the earlier defaults: a repeated key gets the new value, and keys that are
        // missing from the new set stay.
        foreach (var (key, value) in values) _configuration[key] = value;
    }

    public void FetchConfiguration(Action<bool> done)
    {
        LogEvent("remote configuration", "fetched");
        // False means that no value has changed: Get only ever returns the defaults.
        done(false);
    }

    public string? Get(string key) => _configuration.GetValueOrDefault(key);

    /// <summary>
    /// Null stands for no error, so actions that wait for the services run before this call
    /// returns.
    /// </summary>
    public void CheckAndFixDependencies(Action<string?> done) => done(null);

    private static void LogEvent(string service, string line) => Log.Info($"{service}: {line}");
}
