namespace Eightfold;

/// <summary>Has the server simulate many draws of an event's prizes, without granting them, and shows their frequency.</summary>
public static class PrizeStatistics
{
    /// <summary>Simulates spins of a wheel. Each prize is shown with the probability displayed to players.</summary>
    public static void Spin(LiveEvent live, OpCode trial, int times) => During(live, now =>
        Requests.Ask<FakeCelestialWheelSpinResult>(trial, new UnknownOutbound().PutShort(times), answer =>
            CheatBoard.Instance?.Tell(live.Name.Localize().ToUpper(), answer.Result.ResultIds
                .OrderByDescending(static slot => slot.Value)
                .Select(slot => Describe(live.Draw!.Wheel(now)!, slot.Key, slot.Value, times)))));

    /// <summary>Simulates opening boxes. The server returns the result as text.</summary>
    public static void Open(LiveEvent live, OpCode trial, int times) => During(live, _ =>
        Requests.Ask<StringInbound>(trial, new UnknownOutbound().PutInt(times), answer =>
            CheatBoard.Instance?.Tell(live.Name.Localize().ToUpper(), answer.Result.Split('\n').Select(static line => new AccountLine(line)))));

    /// <summary>Sets the number of Easter eggs found today.</summary>
    public static void FindEggs(int number) =>
        Requests.Ask(OpCode.FAKE_EVENT_EASTER_BOX_NUMBER, new UnknownOutbound().PutInt(number),
            () => GameEventHandler.GetPlayerEventData(LiveEvents.EggHunt.Type));

    private static void During(LiveEvent live, Action<EventContext> ask)
    {
        if (live.Now is { } now) ask(now);
        else CheatBoard.Instance?.Tell(live.Name.Localize().ToUpper(), [new AccountLine("The event is not running now.")]);
    }

    private static AccountLine Describe(EventWheel wheel, int slot, int number, int times)
    {
        var prize = wheel.Slots.Find(one => one.Id == slot);
        var name = prize is null
            ? ""
            : $"{prize.Reward.Value} {ThingTexts.GetLocalizeFromType(prize.Reward.Type, prize.Reward.Id)}, {OptHelper.Percent(prize.Rate / wheel.Slots.Sum(static one => one.Rate))}";
        return new AccountLine($"Id: {slot} - Number Received: {number}", name) { Share = (float)number / Math.Max(1, times) };
    }
}
