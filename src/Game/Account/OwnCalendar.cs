namespace Eightfold;

/// <summary>When live events run for the player of this game, and how he stands in them.</summary>
public static class OwnCalendar
{
    extension(EventTime time)
    {
        public bool IsInTime() => GameManager.GetCurrentTime() is var now && time.StartTime <= now && now < time.EndTime;
    }

    extension(PlayerEventTimes calendar)
    {
        /// <summary>Whether any of these events runs now.</summary>
        public bool IsInTime(params ReadOnlySpan<GameEventType> types)
        {
            foreach (var type in types)
                if (calendar.GetEventTime(type)?.IsInTime() == true)
                    return true;
            return false;
        }

        /// <summary>An event that this client doesn't know doesn't count.</summary>
        public bool IsActiveAnyEvent() => calendar.EventTimes.Any(entry => Enum.IsDefined(entry.Key) && entry.Value.IsInTime());

        /// <summary>What runs now, in the order of the types.</summary>
        public List<EventTime> GetAllEventInTime() => [.. calendar.EventTimes.Values.Where(time => time.IsInTime()).OrderBy(time => time.EventType)];
    }

    extension(LiveEvent live)
    {
        /// <summary>Null until the server has told.</summary>
        public object? Standing => DataAccountPlayer.PlayerEvents.GetValueOrDefault(live.Type);

        /// <summary>Null while it doesn't run.</summary>
        public EventContext? Now =>
            DataAccountPlayer.PlayerEventTimes.GetEventTime(live.Type) is { } run && run.IsInTime()
                ? new EventContext(run, GameManager.GetCurrentTime(), World.Assets)
                : null;
    }

    extension<T>(LiveEvent<T> live) where T : class, new()
    {
        /// <summary>Null until the server has told.</summary>
        public T? Player
        {
            get => (T?)live.Standing;
            set => DataAccountPlayer.PlayerEvents[live.Type] = value!;
        }
    }
}
