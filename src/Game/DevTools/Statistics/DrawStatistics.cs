/*
 * Ask stores the rarity of the piece, ensures that the current connection has receivers, and
 * passes the request on. A successful answer reaches Show, which keeps the complete text in _file
 * for Export and puts a shortened list on the CheatBoard. The static fields link these steps, so
 * an answer is described with the rarity stored by the latest Ask.
 */
using System.Text;

namespace Eightfold;

/// <summary>Has the server simulate many rerolls of an item's bonuses, without changing the item, and shows their distribution.</summary>
public static class DrawStatistics
{
    /// <summary>Maximum number of single rerolls in the list. The exported file has all of them.</summary>
    private const int MostShown = 100;

    private static Connector? _heard;
    private static RarityType _rarity;
    private static string _file = "";

    public static void Ask(CheatDataType kind, int piece, int number)
    {
        // Show needs the rarity because a bonus is looked up by id and rarity together. A piece
        // that is not found gets the default rarity.
        _rarity = DataAccountPlayer.Own.FindPiece(piece)?.Rarity ?? default;
        // Comes before the request, so that the receivers exist when the answer arrives.
        Hear(NetworkController.Instance.Connector);
        CheatDataHandler.ChangeThere(kind, piece, number);
    }

    /// <summary>Exports the last results.</summary>
    public static void Export() => StatisticsFile.Save("statistic_reset_opt.csv", _file, "Saved Statistic Roll Opt in\n{0}\nOpen now?");

    /// <summary>Creates the file: first the frequency of each bonus, then the single rerolls.</summary>
    public static string Write(IReadOnlyList<PlayerItemOptList> draws, RarityType rarity)
    {
        // This list, sorted by id, sets both the rows of the frequency table and the columns of
        // the roll table, so an id that was not drawn appears in neither. It counts occurrences:
        // two bonuses with id 3 in one draw add 2.
        var kinds = draws.SelectMany(static draw => draw.ListOpt).CountBy(static option => option.Id).OrderBy(static entry => entry.Key).ToList();
        var text = new StringBuilder().AppendLine("NUMBER OF RESET").AppendLine($"{draws.Count}").AppendLine().AppendLine("id,name,number");
        foreach (var (id, number) in kinds) text.AppendLine(StatisticsFile.Row(id, NameOf(id, rarity), number));
        text.AppendLine().AppendLine().AppendLine().AppendLine(StatisticsFile.Row(["roll", "", .. kinds.Select(static entry => (object)entry.Key)]));
        // Gives each draw a cell for each id in kinds, empty where the draw lacks it. With ids 3
        // and 8, a draw that has only 8 leaves the column of 3 empty, which keeps the columns
        // aligned.
        foreach (var (i, draw) in draws.Index())
            text.AppendLine(StatisticsFile.Row([
                i + 1, "", .. kinds.Select(entry => draw.ListOpt.Find(option => option.Id == entry.Key) is { } option ? Describe(option, rarity) : "")
            ]));
        return text.ToString();
    }

    /// <summary>Registers the handlers of the results, once per connection.</summary>
    private static void Hear(Connector? connector)
    {
        // A new connector needs its own receivers. A missing one is not remembered, so the next
        // Ask tries again.
        if (_heard == connector || connector is null) return;
        _heard = connector;
        foreach (var opCode in (OpCode[])[OpCode.ITEM_OPT_CHANGES_FAKE_GENERATE, OpCode.ITEM_VALUE_OPT_CHANGES_FAKE_GENERATE])
            connector.RegisterReceiver(opCode, new ItemOptChangesFakeGenerateInbound(), static answer =>
            {
                if (answer.IsSuccess) Show(answer.Result);
                else PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            });
    }

    private static void Show(List<PlayerItemOptList> draws)
    {
        // Stored before the board is used, so Export has the results even if no board is open.
        _file = Write(draws, _rarity);
        CheatBoard.Instance?.Tell(
            "DRAWN ANEW", [.. Count(draws), AccountLine.Title("DRAW BY DRAW", draws.Count > MostShown ? $"the first {MostShown}" : ""), .. draws.Take(MostShown)
                .Index().Select(static draw =>
                    new AccountLine($"{draw.Index + 1}", string.Join(",  ", draw.Item.ListOpt.Select(option => Describe(option, _rarity)))))]);
    }

    /// <summary>Frequency and range of values of each bonus.</summary>
    private static IEnumerable<AccountLine> Count(List<PlayerItemOptList> draws)
    {
        yield return AccountLine.Title("HOW OFTEN", $"{draws.Count:N0} draws");
        var all = draws.SelectMany(static draw => draw.ListOpt).ToList();
        foreach (var same in all.GroupBy(static option => option.Id).OrderByDescending(static same => same.Count()))
        {
            // The share refers to all drawn bonuses and not to the draws: 50 occurrences among 200
            // bonuses give 0.25, even if there were only 100 draws.
            var share = (float)same.Count() / all.Count;
            yield return new(NameOf(same.Key, _rarity),
                $"{OptHelper.Percent(share)}, {Value(same.MinBy(static option => option.Value)!)} to {Value(same.MaxBy(static option => option.Value)!)}")
            {
                Share = share
            };
        }

        static string Value(PlayerItemOpt option) => OptHelper.GetValueBonus(Loaders.SubOpts.Get()!.Find(option.Id, _rarity)!.GetModifierStat(option));
    }

    private static string NameOf(int option, RarityType rarity) =>
        Loaders.SubOpts.Get()!.Find(option, rarity) is { } range ? OptHelper.GetNameStat(range.Stat) : "";

    private static string Describe(PlayerItemOpt option, RarityType rarity) =>
        Loaders.SubOpts.Get()!.Find(option.Id, rarity) is { } range ? OptHelper.GetLineContentStatBonus(range.GetModifierStat(option)) : "";
}
