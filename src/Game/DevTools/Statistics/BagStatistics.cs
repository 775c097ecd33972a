/*
 * Turns the equipment in the player's inventory into one text with a block for each entry of
 * Sections. An entry pairs a heading with a function that maps a piece to its keys, and CreateCsv
 * counts equal keys over all pieces. Export supplies the inventory and hands the text to
 * StatisticsFile.
 */
using System.Globalization;
using System.Text;

namespace Eightfold;

/// <summary>Distribution of the random properties of all gear in the bag, to check it against the probabilities in the tables.</summary>
public static class BagStatistics
{
    /// <summary>
    /// A key may contain a comma and so fill two columns: bonus 7 with value 0.05, found three
    /// times, gives the line "7,0.05,3". Values are counted after rounding by FormatValue, so 0.051
    /// and 0.052 share a line.
    /// </summary>
    private static readonly (string Title, Func<EquipmentPiece, IEnumerable<string>> GetKeys)[] Sections =
    [
        ("NUMBER ITEM \n id, number \n", static piece => [$"{piece.Id}"]),
        ("NUMBER SOCKET \n socket number, number item \n", static piece => [$"{piece.Sockets.Count}"]),
        ("NUMBER SUB OPT \n sup_opt, number_item \n", static piece => [$"{piece.Bonuses.Count}"]),
        ("SUB OPT ID \n id, number \n", static piece => piece.Bonuses.Select(static bonus => $"{bonus.Id}")),
        ("SUB OPT VALUE \n optId, value, number \n", static piece =>
            piece.Bonuses.SelectMany(static bonus =>
                bonus.Elements.SelectMany(static values => values.Values.Values).Select(value => $"{bonus.Id},{FormatValue(value)}"))),
        ("NUMBER OPT IN ITEM \n id,number_in_item, number_item \n",
            static piece => piece.Bonuses.CountBy(static bonus => bonus.Id).Select(static same => $"{same.Key},{same.Value}")),
        ("MAIN STAT \n value, number \n", static piece => [FormatValue(piece.MainStatValue)]),
    ];

    public static void Export() =>
        StatisticsFile.Save("statistic_inventory.csv", CreateCsv(DataAccountPlayer.PlayerInventory!.Equipments),
            "Saved Statistic Inventory \n {0} \n Open now?", hasByteOrderMark: false);

    /// <summary>Lists the number of occurrences of each key, in order of first occurrence.</summary>
    public static string CreateCsv(IReadOnlyList<EquipmentPiece> pieces)
    {
        var text = new StringBuilder();
        foreach (var (title, getKeys) in Sections)
        {
            text.Append('\n').Append(title);
            // A piece can yield several keys or none. One without bonuses is counted as 0 in the
            // section for the number of bonuses, but adds nothing to the sections for their ids
            // and values.
            foreach (var (key, number) in pieces.SelectMany(getKeys).CountBy(static key => key))
                text.Append(CultureInfo.InvariantCulture, $" \n{key},{number}");
            text.Append('\n');
        }
        return text.ToString();
    }

    /// <summary>Small values are fractions, which need decimals.</summary>
    private static string FormatValue(float value) => value.ToString(value > 3 ? "0" : "0.00", CultureInfo.InvariantCulture);
}
