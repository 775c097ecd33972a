using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One reward for each day of the event. A missed one is lost.</summary>
public sealed class PlayerEventLuckyDay : IEventTrack, IDailyEventProgress, IEventCountdown
{
    /// <summary>State of the reward by day of the event, starting at 0. Days on which the player didn't log in are missing.</summary>
    [JsonProperty("1")]
    public Dictionary<int, LuckyDayState> RewardStates { get; set; } = [];

    public StepState StateOf(RewardStep step, EventContext context) =>
        !RewardStates.TryGetValue(step.Id, out var state) ? step.Id < context.Day ? StepState.Missed : StepState.NotReached
            : state switch { LuckyDayState.Open => StepState.Ready, LuckyDayState.Claimed => StepState.Claimed, _ => StepState.Missed };

    public void Claim(int day, EventContext context) => RewardStates[day] = LuckyDayState.Claimed;

    public long? SecondsTo(RewardStep step, EventContext context) => step.Id == context.Day + 1 ? IEventCountdown.SecondsToNextDay(context) : null;

    /// <summary>Last day of the event on which the player logged in; -1 for none.</summary>
    public int GetLastLoginDay() => RewardStates.Keys.DefaultIfEmpty(-1).Max();

    public void BeginDay(int day, int daysPassed)
    {
        foreach (var missed in RewardStates.Keys.Where(earlierDay => earlierDay < day && RewardStates[earlierDay] == LuckyDayState.Open).ToList())
            RewardStates[missed] = LuckyDayState.Missed;
        RewardStates.TryAdd(day, LuckyDayState.Open);
    }
}

public enum LuckyDayState { Missed, Open, Claimed }
