using System.Text;

namespace Eightfold;

/// <summary>Tables that developers open in a spreadsheet, beside the player's settings.</summary>
internal static class StatisticsFile
{
    /// <summary>A cell as spreadsheets read it, whatever is in it.</summary>
    public static string Cell(string text) => text.AsSpan().ContainsAny(",\"\n") ? $"\"{text.Replace("\"", "\"\"")}\"" : text;

    public static string Row(params IEnumerable<object?> cells) => string.Join(',', cells.Select(static cell => Cell(FormattableString.Invariant($"{cell}"))));

    /// <summary>Replaces what was there, and offers to open it.</summary>
    /// <param name="question">With a place for the path.</param>
    /// <param name="isMarked">Spreadsheets that guess take it for Unicode then.</param>
    public static void Save(string name, string text, string question, bool isMarked = true)
    {
        var path = Path.Combine(World.Device.Folders.Settings, name);
        Directory.CreateDirectory(World.Device.Folders.Settings);
        File.WriteAllText(path, text, new UTF8Encoding(isMarked));
        PopupManager_uGUI.Instance.OpenNotification(UtilityGame.Format(question, RichText.Escape(path)), () => World.Device.OpenFile(path));
    }
}
