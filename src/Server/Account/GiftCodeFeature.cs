/*
 * Handles a player's claim of a gift code, from the typed name to the granted rewards. The handler
 * that the constructor registers looks the name up in the GiftCodes table, checks the expiry time,
 * and notes the name in the account's stored UsedCodes before it grants anything. The table is
 * built from sheet rows, with upper-case names as keys.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Redeems gift codes, each once per player.</summary>
public sealed class GiftCodeFeature : Feature
{
    public GiftCodeFeature() => On(OpCode.GIFT_CODE_CLAIM, request =>
    {
        // Keys are upper-cased when the table loads, so " abc " has to become "ABC" here to be
        // found.
        var name = request.Body.GetString(isShortString: true).Trim().ToUpperInvariant();
        var (code, used) = (Server.GetTable<GiftCodes>("server/gift_codes")[name], request.Account.Get<UsedCodes>().Names);
        // The order matters: Add both tests and records the use, so it may run only for a known
        // code that hasn't expired.
        var result = code is null ? GiftCodeLogicCode.Unknown
            : Server.Now >= code.ExpiryTime ? GiftCodeLogicCode.Expired
            : used.Add(name) ? GiftCodeLogicCode.None : GiftCodeLogicCode.UsedAlready;
        // Written on failure too, so the client learns the reason. The rewards follow only on
        // success.
        request.Answer.PutShort((short)result);
        if (result != GiftCodeLogicCode.None) return LogicCode.FAIL;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, code!.Rewards));
        return LogicCode.SUCCESS;
    });

    [StoredAs("GiftCodes")]
    private sealed class UsedCodes
    {
        [JsonProperty("0")]
        public HashSet<string> Names { get; set; } = [];
    }
}

/// <summary>Table of the valid gift codes. It isn't published to clients.</summary>
public sealed class GiftCodes : SheetAsset<GiftCodes>
{
    private Dictionary<string, GiftCode> _codes = [];

    public GiftCode? this[string name] => _codes.GetValueOrDefault(name);

    /// <summary>
    /// Rows with the same code make one gift code: the expiry comes from the first row, the rewards
    /// from all of them.
    /// </summary>
    protected override void LoadData(List<SheetRow> rows) => _codes = Sheet.Group(rows, "code").ToDictionary(
        lines => lines[0].String("code").ToUpperInvariant(), lines => new GiftCode(ExpiryOf(lines[0]), [.. lines.SelectMany(line => line.Rewards())]));

    /// <summary>
    /// The last day counts in full: 2030-05-01 expires at midnight UTC on 2 May. Without a day, the
    /// code never expires.
    /// </summary>
    private static long ExpiryOf(SheetRow row) => row.String("last_day") is { Length: > 0 } day
        ? DateTimeOffset.Parse(day, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal).ToUnixTimeSeconds() + TimeHelper.SecondsInDay
        : long.MaxValue;
}

/// <param name="ExpiryTime">Time from which the code has expired.</param>
public sealed record GiftCode(long ExpiryTime, List<Resource> Rewards);
