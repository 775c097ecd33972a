namespace Eightfold;

/// <summary>Has the server simulate many draws of an event's prizes, without granting them, and shows their frequency.</summary>
public static class PrizeStatistics
{
    /// <summary>Simulates spins of a wheel. Each prize is shown with the probability displayed to players.</summary>
    public static void SimulateSpins(LiveEvent liveEvent, OpCode opCode, int drawCount) => RunIfActive(liveEvent, context =>
        Requests.Ask<WheelTestResponse>(opCode, new OutboundBuilder().PutShort(drawCount), response =>
            CheatBoard.Instance?.ShowReport(liveEvent.Name.Localize().ToUpper(), response.Result.CountsBySlot
                .OrderByDescending(static slot => slot.Value)
                .Select(slot => Describe(liveEvent.PrizeWheel!.GetData(context)!, slot.Key, slot.Value, drawCount)))));

    /// <summary>Simulates opening boxes. The server returns the result as text.</summary>
    public static void SimulateBoxes(LiveEvent liveEvent, OpCode opCode, int drawCount) => RunIfActive(liveEvent, _ =>
        Requests.Ask<StringInbound>(opCode, new OutboundBuilder().PutInt(drawCount), response =>
            CheatBoard.Instance?.ShowReport(liveEvent.Name.Localize().ToUpper(),
                response.ReceivedText.Split('\n').Select(static line => new AccountLine(line)))));

    /// <summary>Sets the number of Easter eggs found today.</summary>
    public static void SetFoundEggs(int count) => RunIfActive(LiveEvents.EggHunt, _ =>
        Requests.Ask(OpCode.FAKE_EVENT_EASTER_BOX_NUMBER, new OutboundBuilder().PutInt(count),
            () => LiveEventRequests.RequestProgress(LiveEvents.EggHunt.Type)));

    private static void RunIfActive(LiveEvent liveEvent, Action<EventContext> action)
    {
        if (liveEvent.ActiveContext is { } context) action(context);
        else CheatBoard.Instance?.ShowReport(liveEvent.Name.Localize().ToUpper(), [new AccountLine("The event is not running now.")]);
    }

    private static AccountLine Describe(PrizeWheelData wheel, int slot, int count, int drawCount)
    {
        var prize = wheel.Slots.Find(wheelSlot => wheelSlot.Id == slot);
        var name = prize is null
            ? ""
            : $"{prize.Reward.Value} {ItemTexts.GetName(prize.Reward.Type, prize.Reward.Id)}, "
                + StatFormatter.FormatPercent(prize.Weight / wheel.Slots.Sum(static wheelSlot => wheelSlot.Weight));
        return new AccountLine($"Id: {slot} - Number Received: {count}", name) { Progress = (float)count / Math.Max(1, drawCount) };
    }
}
