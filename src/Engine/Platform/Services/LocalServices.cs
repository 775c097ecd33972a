using System.Globalization;

namespace Eightfold.Engine;

/// <summary>
/// Stands in for the services of a phone where there is none: answers at once, says yes, and writes down in the log
/// what it was asked.
/// </summary>
public sealed class LocalServices : IStore, IAds, ISignIn, IPush, IReminders, IReview, IShare, IAnalytics,
    IAdvertisingId, IRemoteConfiguration, IServiceCheck
{
    private readonly Dictionary<string, string> _configuration = [];
    private int _purchases;

    public event Action<Purchase>? Purchased;

    public void Open(IEnumerable<string> products, Action<bool> done)
    {
        Note("store", $"opens with {products.Count()} products");
        done(true);
    }

    public string? Price(string product) => null;

    public void Buy(string product, Action<string>? failed = null)
    {
        Note("store", $"sells {product}");
        var now = DateTime.UtcNow;
        Purchased?.Invoke(new Purchase(product, $"local-{now:yyyyMMddHHmmss}-{++_purchases}", "", now, IsTest: true));
    }

    public void Confirm(Purchase purchase) => Note("store", $"settles {purchase.Product}, {purchase.Transaction}");

    public void Restore() => Note("store", "restores");

    public bool IsReady => true;

    public void Load(Action<bool> done) => done(true);

    public void Show(string placement, Action<AdResult> done, Action<double> paid)
    {
        Note("ads", $"shows {placement}");
        paid(0);
        done(AdResult.Watched);
    }

    public void SignIn(string provider, Action<SignedInUser> done, Action<string> refused)
    {
        Note("sign-in", provider);
        done(new SignedInUser(provider, World.Device.Id, "Player", ""));
    }

    public void SignInByDevice(Action<SignedInUser?> done) => done(null);

    public void SignOut(string provider) => Note("sign-in", $"leaves {provider}");

    public void PostScore(string provider, string leaderboard, long score) => Note("sign-in", $"{score} for {leaderboard} of {provider}");

    public void ShowLeaderboard(string provider, string leaderboard) =>
        Note("sign-in", $"shows {(leaderboard.Length > 0 ? leaderboard : "all boards")} of {provider}");

    public void ShowAchievements(string provider) => Note("sign-in", $"shows the achievements of {provider}");

    public void ReportProgress(string provider, string achievement, double progress) =>
        Note("sign-in", string.Create(CultureInfo.InvariantCulture, $"{progress} % of {achievement} of {provider}"));

    public void GetToken(Action<string?> done) => done(null);

    public void Subscribe(string topic) => Note("push", $"hears {topic}");

    public void Unsubscribe(string topic) => Note("push", $"no longer hears {topic}");

    public void AddChannel(string id, string name, string description) => Note("reminder", $"channel {id}: {name}");

    public void Schedule(IReadOnlyCollection<Reminder> reminders) => Note("reminder", $"{reminders.Count} scheduled");

    public void CancelAll() => Note("reminder", "all cancelled");

    public void Ask(Action done)
    {
        Note("review", "asked");
        done();
    }

    public void OpenPage(string program) => Note("review", $"page of {program}");

    public void Share(string subject, string text, string? picturePath = null) =>
        Note("share", $"{subject}: {text} {picturePath}");

    public void Note(string happening, params ReadOnlySpan<(string Name, object Value)> details)
    {
        var line = happening;
        foreach (var (name, value) in details) line += string.Create(CultureInfo.InvariantCulture, $" {name}={value}");
        Note("analytics", line);
    }

    public string InstallId => "";

    public void SetUserProperty(string name, string value) => Note("analytics", $"user {name}={value}");

    public void Get(Action<string?> done) => done(null);

    public void SetDefaults(IReadOnlyDictionary<string, string> values)
    {
        foreach (var (key, value) in values) _configuration[key] = value;
    }

    public void Fetch(Action<bool> done)
    {
        Note("remote configuration", "fetched");
        done(false);
    }

    public string? Get(string key) => _configuration.GetValueOrDefault(key);

    public void CheckAndFixDependencies(Action<string?> done) => done(null);

    private static void Note(string service, string line) => Log.Info($"{service}: {line}");
}
