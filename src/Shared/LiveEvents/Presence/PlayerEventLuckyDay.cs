using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A reward for each day of the event; who leaves one out has missed it.</summary>
public sealed class PlayerEventLuckyDay : IEventTrack, IEventDaily, IEventClock
{
    /// <summary>By the day, from 0 up to today.</summary>
    [JsonProperty("1")]
    public Dictionary<int, LuckyDayState> RewardStates { get; set; } = [];

    public StepState StateOf(RewardStep step, EventMoment now) =>
        !RewardStates.TryGetValue(step.Id, out var state) ? step.Id < now.Day ? StepState.Missed : StepState.Later
            : state switch { LuckyDayState.Open => StepState.Ready, LuckyDayState.Claimed => StepState.Claimed, _ => StepState.Missed };

    public void Claim(int day, EventMoment now) => RewardStates[day] = LuckyDayState.Claimed;

    public long? SecondsTo(RewardStep step, EventMoment now) => step.Id == now.Day + 1 ? IEventClock.ToNextDay(now) : null;

    /// <summary>-1 before the first one.</summary>
    public int GetToDay() => RewardStates.Keys.DefaultIfEmpty(-1).Max();

    public void BeginDay(int day, int passed)
    {
        foreach (var missed in RewardStates.Keys.Where(past => past < day && RewardStates[past] == LuckyDayState.Open).ToList())
            RewardStates[missed] = LuckyDayState.Missed;
        RewardStates.TryAdd(day, LuckyDayState.Open);
    }
}

public enum LuckyDayState { Missed, Open, Claimed }
