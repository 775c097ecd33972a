/*
 * Registers developer operations that draw from an event's prizes many times and answer with the
 * counts, without granting what was drawn. Turns serves the wheels and answers with JSON, Reports
 * serves the boxes and answers with text. Both take the number of draws from the request and hand
 * a draw function to Count. SetEggs stands apart, as it changes a player's stored progress.
 */
using System.Globalization;

namespace Eightfold.Server;

/// <summary>For developers: draws from the prizes of events many times over and gives nothing away, so that one sees whether their chances are true.</summary>
public sealed class EventTrialFeature : Feature
{
    /// <summary>
    /// Upper limit for the draws of one request. Count clamps to it, so a request for 5,000,000
    /// makes 1,000,000 draws, and a negative number makes none.
    /// </summary>
    private const int Most = 1_000_000;

    public EventTrialFeature()
    {
        Turns(OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN, LiveEvents.CelestialHaven);
        Turns(OpCode.EVENT_FROZEN_LUCKY_SPIN_FAKE_SPIN, LiveEvents.FrozenSpin);
        // The outer function looks the box up once per request, the inner one is then called for
        // each draw.
        Reports(OpCode.FAKE_EVENT_SECRET_BOX_CHECK_RATE, LiveEvents.SecretBox,
            now => now.Get(Loaders.EventSecretBoxData) is { } box ? () => box.Content.Draw(Server.Random).Reward : null);
        // The chest leads to an item, and the item's pack to the rates. If a link is missing the
        // result is null, which Reports answers with an empty text.
        Reports(OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE, LiveEvents.EggHunt, now =>
            Server.Book.Find(TypeResources.ChestItem, now.Get(LiveEvents.EggHunt.Drops!)?.Content.Chest ?? 0) is { } egg
                && Server.Rules(Loaders.ItemRatePacks)[egg.Pack] is { } pack ? () => pack.Draw(Server.Random) : null);
        On(OpCode.FAKE_EVENT_EASTER_BOX_NUMBER, SetEggs);
    }

    /// <summary>Answers how often a wheel has stopped at each of its prizes.</summary>
    private void Turns(OpCode opCode, LiveEvent live) => Operations.Add((int)opCode, new Operation(request =>
    {
        // The refusal is filled in first and replaced only after a successful count, so the answer
        // has the same format either way.
        var answer = new CelestialWheelResult { LogicCode = Server.IsForDevelopers ? LogicCode.INVALID_INPUT_DATA : LogicCode.FEATURE_NOT_IMPLEMENTED };
        if (Server.IsForDevelopers && Server.Feature<LiveEventFeature>().Find(request.Account, live) is ({ }, var now) && live.Draw!.Wheel(now) is { } wheel)
            (answer.LogicCode, answer.ResultIds) = (LogicCode.SUCCESS, Count(request.Body.GetShort(), () => wheel.Draw(Server.Random).Id));
        request.Answer.PutJson(answer);
        return answer.LogicCode;
    }, NeedsLogin: true, HasLogicCode: false));

    /// <summary>Answers a text: what came of a box, and how often.</summary>
    /// <param name="open">Null where there is no such box.</param>
    private void Reports(OpCode opCode, LiveEvent live, Func<EventMoment, Func<Resource>?> open) => Operations.Add((int)opCode, new Operation(request =>
    {
        var (standing, now) = Server.Feature<LiveEventFeature>().Find(request.Account, live);
        var draw = Server.IsForDevelopers && standing is not null ? open(now) : null;
        // An empty text is the only sign of a refusal, because the operation returns SUCCESS in
        // both cases.
        request.Answer.PutString(draw is null
            ? ""
            : Describe(Count(request.Body.GetInt(), () => draw() is var drawn ? (drawn.Type, drawn.Id, drawn.Value) : default)), isShortString: false);
        return LogicCode.SUCCESS;
    }, NeedsLogin: true, HasLogicCode: false));

    private LogicCode SetEggs(Request request)
    {
        if (!Server.IsForDevelopers) return LogicCode.FEATURE_NOT_IMPLEMENTED;
        // A null standing fails this type test too, so it gets the same refusal.
        if (Server.Feature<LiveEventFeature>().Find(request.Account, LiveEvents.EggHunt).Standing is not PlayerEventBoxes eggs)
            return LogicCode.INVALID_INPUT_DATA;
        eggs.DailyBoxCount = Math.Max(0, request.Body.GetInt());
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// A prize that never came up is missing from the result instead of having a count of 0.
    /// </summary>
    private static Dictionary<T, int> Count<T>(int times, Func<T> draw) where T : notnull =>
        Enumerable.Range(0, Math.Clamp(times, 0, Most)).Select(_ => draw()).CountBy(static drawn => drawn).ToDictionary();

    /// <summary>
    /// Writes one line per distinct drop, the most frequent first. Value is part of the key, so 10
    /// and 20 of the same item are counted apart: id 7 with value 10, drawn 3 times, ends in "7
    /// x10: 3".
    /// </summary>
    private static string Describe(Dictionary<(TypeResources Type, int Id, long Value), int> drawn) =>
        string.Join('\n', drawn.OrderByDescending(static thing => thing.Value).Select(
            static thing => string.Create(CultureInfo.InvariantCulture, $"{thing.Key.Type} {thing.Key.Id} x{thing.Key.Value}: {thing.Value}")));
}
