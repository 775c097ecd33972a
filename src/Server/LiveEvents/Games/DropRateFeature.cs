/*
 * Registers test operations that repeat the draw of a wheel or box and count the results, without
 * granting them. The constructor ties an operation code to a live event and a way to draw; the two
 * register methods wrap this in an operation that looks up the player's progress and leaves the
 * repeated draws to CountResults. Servers that aren't for developers refuse to draw. SetEggCount
 * is different: it changes the player's stored box count.
 */
using System.Globalization;

namespace Eightfold.Server;

/// <summary>For developers: draws event prizes many times without granting them, to check the drop rates.</summary>
public sealed class DropRateFeature : Feature
{
    /// <summary>
    /// Limits the draw count, which comes from the request: asking for 5,000,000 draws runs
    /// 1,000,000.
    /// </summary>
    private const int MaxDraws = 1_000_000;

    public DropRateFeature()
    {
        RegisterWheelTest(OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN, LiveEvents.CelestialHaven);
        RegisterWheelTest(OpCode.EVENT_FROZEN_LUCKY_SPIN_FAKE_SPIN, LiveEvents.FrozenSpin);
        RegisterBoxTest(OpCode.FAKE_EVENT_SECRET_BOX_CHECK_RATE, LiveEvents.SecretBox,
            context => context.Get(AssetPaths.EventSecretBoxData) is { } box ? () => box.Content.Draw(Server.Random).Reward : null);
        // The drop table of the event names the chest, and the chest's item record names the loot
        // table to draw from. If no record or loot table is found, there is no draw function and
        // the answer is an empty text.
        RegisterBoxTest(OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE, LiveEvents.EggHunt, context =>
            Server.RuleBook.Find(ResourceType.ChestItem, context.Get(LiveEvents.EggHunt.BoxDropTable!)?.Content.ChestId ?? 0) is { } egg
                && Server.GetTable(AssetPaths.LootTables)[egg.LootTableId] is { } lootTable ? () => lootTable.Draw(Server.Random) : null);
        On(OpCode.FAKE_EVENT_EASTER_BOX_NUMBER, SetEggCount);
    }

    /// <summary>Registers an operation that returns how often a wheel has stopped at each prize.</summary>
    private void RegisterWheelTest(OpCode opCode, LiveEvent liveEvent) => Operations.Add((int)opCode, new Operation(request =>
    {
        // Starts with the code for a refusal, which only a completed count replaces. On a
        // developer server, INVALID_INPUT_DATA therefore means that the progress or the wheel data
        // is missing.
        var answer = new WheelTestResult { LogicCode = Server.IsForDevelopers ? LogicCode.INVALID_INPUT_DATA : LogicCode.FEATURE_NOT_IMPLEMENTED };
        if (Server.IsForDevelopers && Server.Feature<LiveEventFeature>().FindProgress(request.Account, liveEvent) is ({ }, var context)
            && liveEvent.PrizeWheel!.GetData(context) is { } wheel)
            (answer.LogicCode, answer.CountsBySlot) = (LogicCode.SUCCESS, CountResults(request.Body.GetShort(), () => wheel.Draw(Server.Random).Id));
        request.Answer.PutJson(answer);
        return answer.LogicCode;
    }, NeedsLogin: true, HasLogicCode: false));

    /// <summary>Registers an operation that returns a text with the contents of a box, and how often each was drawn.</summary>
    /// <param name="createDraw">Returns a function that opens the box, or null if there is none.</param>
    private void RegisterBoxTest(OpCode opCode, LiveEvent liveEvent, Func<EventContext, Func<Resource>?> createDraw) =>
        Operations.Add((int)opCode, new Operation(request =>
    {
        var (progress, context) = Server.Feature<LiveEventFeature>().FindProgress(request.Account, liveEvent);
        var draw = Server.IsForDevelopers && progress is not null ? createDraw(context) : null;
        // Results are counted by type, id and amount, so 5 and 10 of the same item are separate
        // entries.
        request.Answer.PutString(draw is null
            ? ""
            : FormatCounts(CountResults(request.Body.GetInt(), () => draw() is var drawn ? (drawn.Type, drawn.Id, drawn.Value) : default)),
                isShortString: false);
        return LogicCode.SUCCESS;
    }, NeedsLogin: true, HasLogicCode: false));

    private LogicCode SetEggCount(Request request)
    {
        if (!Server.IsForDevelopers) return LogicCode.FEATURE_NOT_IMPLEMENTED;
        if (Server.Feature<LiveEventFeature>().FindProgress(request.Account, LiveEvents.EggHunt).Progress is not PlayerEventBoxes boxProgress)
            return LogicCode.INVALID_INPUT_DATA;
        boxProgress.DailyBoxCount = Math.Max(0, request.Body.GetInt());
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Prizes that were never drawn are missing from the result instead of having a count of 0. A
    /// negative draw count gives an empty result.
    /// </summary>
    private static Dictionary<T, int> CountResults<T>(int drawCount, Func<T> draw) where T : notnull =>
        Enumerable.Range(0, Math.Clamp(drawCount, 0, MaxDraws)).Select(_ => draw()).CountBy(static drawn => drawn).ToDictionary();

    /// <summary>
    /// Puts the most frequent result first. For example, 40 of money 3, drawn 12 times, becomes
    /// "Money 3 x40: 12".
    /// </summary>
    private static string FormatCounts(Dictionary<(ResourceType Type, int Id, long Value), int> drawn) =>
        string.Join('\n', drawn.OrderByDescending(static entry => entry.Value).Select(
            static entry => string.Create(CultureInfo.InvariantCulture, $"{entry.Key.Type} {entry.Key.Id} x{entry.Key.Value}: {entry.Value}")));
}
