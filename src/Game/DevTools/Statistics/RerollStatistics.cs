/*
 * Runs in two halves joined by static fields. Simulate stores the rarity of the gear, registers
 * the handlers if the connection is new, and hands the command to CheatDataHandler. When a
 * successful response arrives, Show turns the draws into CSV text for a later Export and into a
 * report on the CheatBoard. CreateCsv gets all its input draws and the rarity as arguments and
 * does not touch these fields.
 */
using System.Text;

namespace Eightfold;

/// <summary>Has the server simulate many rerolls of an item's bonuses, without changing the item, and shows their distribution.</summary>
public static class RerollStatistics
{
    /// <summary>Maximum number of single rerolls in the list. The exported file has all of them.</summary>
    private const int MaxShownDraws = 100;

    /// <summary>
    /// The connector that already has the handlers; comparing with it prevents a second
    /// registration.
    /// </summary>
    private static Connector? _connector;
    /// <summary>
    /// Set by Simulate and read when the response is shown, since bonus names and ranges depend on
    /// the rarity.
    /// </summary>
    private static RarityType _rarity;
    private static string _lastCsv = "";

    public static void Simulate(CheatDataType cheat, int gearId, int count)
    {
        _rarity = DataAccountPlayer.Account.FindGear(gearId)?.Rarity ?? default;
        // The handlers have to be in place before the command goes out, or its response could find
        // no receiver.
        RegisterHandlers(NetworkController.Instance.Connector);
        CheatDataHandler.ExecuteWithoutReload(cheat, gearId, count);
    }

    /// <summary>Saves the results of the last simulation as a file.</summary>
    public static void Export() => StatisticsFile.Save("statistic_reset_opt.csv", _lastCsv, "Saved Statistic Roll Opt in\n{0}\nOpen now?");

    /// <summary>Creates the file: first the frequency of each bonus, then the single rerolls.</summary>
    public static string CreateCsv(IReadOnlyList<RolledBonusList> draws, RarityType rarity)
    {
        // Its order by id is used twice, for the frequency rows and for the columns of the single
        // rolls, so both parts of the file list the bonuses alike.
        var bonusCounts = draws.SelectMany(static draw => draw.Bonuses).CountBy(static bonus => bonus.Id).OrderBy(static entry => entry.Key).ToList();
        var text = new StringBuilder().AppendLine("NUMBER OF RESET").AppendLine($"{draws.Count}").AppendLine().AppendLine("id,name,number");
        foreach (var (id, count) in bonusCounts) text.AppendLine(StatisticsFile.JoinCells(id, NameOf(id, rarity), count));
        // The empty second heading matches the empty second cell in the rows below. The bonus
        // columns therefore start at the third cell in both.
        text.AppendLine().AppendLine().AppendLine().AppendLine(StatisticsFile.JoinCells(["roll", "",
            .. bonusCounts.Select(static entry => (object)entry.Key)]));
        // Find returns the first bonus with the id, so a roll shows one value per column, while
        // the frequencies above count each occurrence. Rolls are numbered from 1.
        foreach (var (i, draw) in draws.Index())
            text.AppendLine(StatisticsFile.JoinCells([
                i + 1, "", .. bonusCounts.Select(entry => draw.Bonuses.Find(bonus => bonus.Id == entry.Key) is { } bonus ? Describe(bonus, rarity) : "")
            ]));
        return text.ToString();
    }

    /// <summary>Registers the handlers of the results, once per connection.</summary>
    private static void RegisterHandlers(Connector? connector)
    {
        if (_connector == connector || connector is null) return;
        _connector = connector;
        // Both kinds of reroll return the same type of result, so they share one handler. It
        // captures nothing and works through the static fields, which lets one registration serve
        // later simulations too.
        foreach (var opCode in (OpCode[])[OpCode.ITEM_OPT_CHANGES_FAKE_GENERATE, OpCode.ITEM_VALUE_OPT_CHANGES_FAKE_GENERATE])
            connector.RegisterReceiver(opCode, new ItemOptChangesFakeGenerateInbound(), static response =>
            {
                if (response.IsSuccess) Show(response.Result);
                else PopupManager.Instance.ShowLogicCode(response.LogicCode);
            });
    }

    private static void Show(List<RolledBonusList> draws)
    {
        // The CSV text covers all draws, while the report below stops at MaxShownDraws. With 250
        // draws the report lists 100 and says so in its title.
        _lastCsv = CreateCsv(draws, _rarity);
        CheatBoard.Instance?.ShowReport(
            "DRAWN ANEW",
                [.. DescribeFrequencies(draws), AccountLine.Title("DRAW BY DRAW", draws.Count > MaxShownDraws ? $"the first {MaxShownDraws}" : ""),
                    .. draws.Take(MaxShownDraws)
                .Index().Select(static draw =>
                    new AccountLine($"{draw.Index + 1}", string.Join(",  ", draw.Item.Bonuses.Select(bonus => Describe(bonus, _rarity)))))]);
    }

    /// <summary>Creates report lines with the frequency and the range of values of each bonus.</summary>
    private static IEnumerable<AccountLine> DescribeFrequencies(List<RolledBonusList> draws)
    {
        yield return AccountLine.Title("HOW OFTEN", $"{draws.Count:N0} draws");
        var all = draws.SelectMany(static draw => draw.Bonuses).ToList();
        // Puts the most frequent bonus first, unlike the file, which sorts by id. Without any
        // bonuses there are no groups, so the division by all.Count is not reached.
        foreach (var group in all.GroupBy(static bonus => bonus.Id).OrderByDescending(static group => group.Count()))
        {
            // Relative to all bonuses drawn, so the fractions of all groups add up to 1 apart from
            // rounding. It also sets the progress value of the line.
            var fraction = (float)group.Count() / all.Count;
            // A group has at least one member, so both exist. They are chosen by the raw value and
            // formatted afterwards.
            var (min, max) = (group.MinBy(static bonus => bonus.Value)!, group.MaxBy(static bonus => bonus.Value)!);
            yield return new(NameOf(group.Key, _rarity), $"{StatFormatter.FormatPercent(fraction)}, {Value(min)} to {Value(max)}") { Progress = fraction };
        }

        static string Value(RolledBonus bonus) => StatFormatter.FormatBonus(AssetPaths.BonusRanges.Get()!.Find(bonus.Id, _rarity)!.GetMainStatModifier(bonus));
    }

    /// <summary>
    /// An id without a range for this rarity gives an empty name, so its count still gets a row.
    /// </summary>
    private static string NameOf(int bonus, RarityType rarity) =>
        AssetPaths.BonusRanges.Get()!.Find(bonus, rarity) is { } range ? StatFormatter.GetStatName(range.Stat) : "";

    private static string Describe(RolledBonus bonus, RarityType rarity) =>
        AssetPaths.BonusRanges.Get()!.Find(bonus.Id, rarity) is { } range ? StatFormatter.FormatBonusWithStat(range.GetMainStatModifier(bonus)) : "";
}
