namespace Eightfold;

/// <summary>Schedule of the live events, and the local player's progress in them.</summary>
public static class OwnCalendar
{
    extension(EventTime time)
    {
        public bool IsInTime() => GameManager.GetCurrentTime() is var now && time.StartTime <= now && now < time.EndTime;
    }

    extension(PlayerEventTimes calendar)
    {
        /// <summary>Whether any of these events is running.</summary>
        public bool IsInTime(params ReadOnlySpan<GameEventType> types)
        {
            foreach (var type in types)
                if (calendar.GetEventTime(type)?.IsInTime() == true)
                    return true;
            return false;
        }

        /// <summary>Whether any event is running that this version of the client supports.</summary>
        public bool IsActiveAnyEvent() => calendar.EventTimes.Any(entry => Enum.IsDefined(entry.Key) && entry.Value.IsInTime());

        /// <summary>Running events, ordered by type.</summary>
        public List<EventTime> GetAllEventInTime() => [.. calendar.EventTimes.Values.Where(time => time.IsInTime()).OrderBy(time => time.EventType)];
    }

    extension(LiveEvent live)
    {
        /// <summary>Null until the progress was received from the server.</summary>
        public object? Standing => DataAccountPlayer.PlayerEvents.GetValueOrDefault(live.Type);

        /// <summary>Null while the event isn't running.</summary>
        public EventContext? Now =>
            DataAccountPlayer.PlayerEventTimes.GetEventTime(live.Type) is { } run && run.IsInTime()
                ? new EventContext(run, GameManager.GetCurrentTime(), World.Assets)
                : null;
    }

    extension<T>(LiveEvent<T> live) where T : class, new()
    {
        /// <summary>Null until the progress was received from the server.</summary>
        public T? Player
        {
            get => (T?)live.Standing;
            set => DataAccountPlayer.PlayerEvents[live.Type] = value!;
        }
    }
}
