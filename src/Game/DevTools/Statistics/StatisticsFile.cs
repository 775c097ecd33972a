using System.Text;

namespace Eightfold;

/// <summary>Writes CSV files to the settings folder.</summary>
internal static class StatisticsFile
{
    /// <summary>Quotes the text if necessary.</summary>
    public static string QuoteCell(string text) => text.AsSpan().ContainsAny(",\"\n") ? $"\"{text.Replace("\"", "\"\"")}\"" : text;

    public static string JoinCells(params IEnumerable<object?> cells) =>
        string.Join(',', cells.Select(static cell => QuoteCell(FormattableString.Invariant($"{cell}"))));

    /// <summary>Writes the file, replacing an existing one, and asks whether to open it.</summary>
    /// <param name="question">Text of the dialog, with a placeholder for the path.</param>
    /// <param name="hasByteOrderMark">Whether to write a byte order mark, so that spreadsheets recognize the encoding.</param>
    public static void Save(string name, string text, string question, bool hasByteOrderMark = true)
    {
        var path = Path.Combine(World.Device.Folders.Settings, name);
        Directory.CreateDirectory(World.Device.Folders.Settings);
        File.WriteAllText(path, text, new UTF8Encoding(hasByteOrderMark));
        PopupManager.Instance.OpenNotification(UtilityGame.Format(question, RichText.Escape(path)), () => World.Device.OpenFile(path), isYesNo: true);
    }
}
