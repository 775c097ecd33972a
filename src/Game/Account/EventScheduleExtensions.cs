namespace Eightfold;

/// <summary>Schedule of the live events, and the local player's progress in them.</summary>
public static class EventScheduleExtensions
{
    extension(EventRun run)
    {
        public bool IsRunning() => GameManager.GetCurrentTime() is var now && run.StartTime <= now && now < run.EndTime;
    }

    extension(PlayerEventTimes schedule)
    {
        /// <summary>Whether any of these events is running.</summary>
        public bool IsRunning(params ReadOnlySpan<GameEventType> types)
        {
            foreach (var type in types)
                if (schedule.GetRun(type)?.IsRunning() == true)
                    return true;
            return false;
        }

        /// <summary>Whether any event is running that this version of the client supports.</summary>
        public bool IsAnyEventRunning() => schedule.Runs.Any(entry => Enum.IsDefined(entry.Key) && entry.Value.IsRunning());

        /// <summary>Running events, ordered by type.</summary>
        public List<EventRun> GetRunningEvents() => [.. schedule.Runs.Values.Where(run => run.IsRunning()).OrderBy(run => run.EventType)];
    }

    extension(LiveEvent liveEvent)
    {
        /// <summary>Progress of the local player. Its type depends on the event. Null until it was received from the server.</summary>
        public object? Progress => DataAccountPlayer.PlayerEvents.GetValueOrDefault(liveEvent.Type);

        /// <summary>Current run of the event, with the time and the tables that its rules need. Null while the event isn't running.</summary>
        public EventContext? ActiveContext =>
            DataAccountPlayer.PlayerEventTimes.GetRun(liveEvent.Type) is { } run && run.IsRunning()
                ? new EventContext(run, GameManager.GetCurrentTime(), World.Assets)
                : null;
    }

    extension<T>(LiveEvent<T> liveEvent) where T : class, new()
    {
        /// <summary>The same object as in Progress, with the event's own type.</summary>
        public T? TypedProgress
        {
            get => (T?)liveEvent.Progress;
            set => DataAccountPlayer.PlayerEvents[liveEvent.Type] = value!;
        }
    }
}
