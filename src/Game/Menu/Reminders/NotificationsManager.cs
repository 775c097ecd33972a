using System.Globalization;

namespace Eightfold;

/// <summary>Schedules reminders on the device when the game is paused or closed, and cancels them when the player returns.</summary>
public sealed class NotificationsManager : PersistentSingleton<NotificationsManager>
{
    /// <summary>Settings key for the push topics that this device is subscribed to.</summary>
    private const string TopicsKey = "push_topics";

    private ReminderData? _reminderData;

    private static ConnectionHandler? Session => NetworkController.ConnectionHandler;

    private static DeviceServices Device => World.Device.Services;

    /// <summary>
    /// Called whenever the hub is entered. Sets up the reminders the first time, and updates the push topics for the
    /// current account and language.
    /// </summary>
    public void OnHubEntered()
    {
        if (Session?.IsLoggedIn != true) return;
        UpdatePushTopics();
        if (_reminderData is not null) return;
        _reminderData = GameAssetPaths.ReminderData.Get();
        RegisterChannels();
        CancelAll();
    }

    public bool CanSchedule() => _reminderData is not null && Session?.IsLoggedIn == true;

    /// <summary>Schedules all reminders, at times that depend on the current state of the account.</summary>
    public void ScheduleAll()
    {
        if (CanSchedule()) Device.Reminders.ScheduleReminders([.. PlanReminders()]);
    }

    /// <summary>Returns the reminders that would be scheduled if the player left the game now.</summary>
    public IEnumerable<Reminder> PlanReminders()
    {
        var now = DateTime.Now;
        return from record in _reminderData?.Records ?? []
            from interval in ReminderSchedule.GetTimes(record, now)
            select new Reminder(record.Title.Localize(), record.Description.Localize(), now + interval, record.AndroidChannelId);
    }

    /// <summary>Cancels all reminders, even if the connection was lost in the meantime.</summary>
    public void CancelAll()
    {
        if (_reminderData is not null) Device.Reminders.CancelReminders();
    }

    protected override void OnAppPaused(bool isPaused)
    {
        if (isPaused) ScheduleAll();
        else CancelAll();
    }

    protected override void OnAppQuitting() => ScheduleAll();

    /// <summary>Registers the notification channels. If several reminders share a channel, the first one determines its name.</summary>
    private void RegisterChannels()
    {
        foreach (var record in _reminderData!.Records.DistinctBy(record => record.AndroidChannelId))
            Device.Reminders.AddChannel(record.AndroidChannelId, record.AndroidChannelName.Localize(), record.AndroidChannelDescription.Localize());
    }

    /// <summary>
    /// Subscribes to the push topics of the player, of the language, and of both combined. Unsubscribes from those of
    /// other accounts and languages.
    /// </summary>
    private static void UpdatePushTopics()
    {
        var player = Session!.PlayerId.ToString(CultureInfo.InvariantCulture);
        var language = LanguageManager.Instance.SelectedLanguage.ToString();
        string[] topics = [player, language, $"{player}_{language}"];
        var oldTopics = World.Device.Settings.GetText(TopicsKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (var oldTopic in oldTopics.Except(topics)) Device.Push.UnsubscribeFromTopic(oldTopic);
        foreach (var topic in topics.Except(oldTopics)) Device.Push.SubscribeToTopic(topic);
        World.Device.Settings.Set(TopicsKey, string.Join(' ', topics));
    }
}
