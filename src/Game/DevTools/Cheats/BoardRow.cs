namespace Eightfold;

/// <summary>Row of the cheat board: a command with an input field for each parameter.</summary>
public sealed class BoardRow : SceneComponent
{
    /// <summary>Width of fields for long numbers and lists.</summary>
    private const float Broad = 280;

    /// <summary>Width of drop-down lists, by the number of parameters in the row.</summary>
    private static readonly float[] Widths = [0, 560, 380, 250, 250];

    private readonly List<Func<long[]?>> _readers = [];

    [FromTemplate] private Text Label { get; set; } = null!;

    [FromTemplate] private Transform Fields { get; set; } = null!;

    [FromTemplate] private Button Go { get; set; } = null!;

    [FromTemplate] private Template Number { get; set; } = null!;

    [FromTemplate] private Template Choice { get; set; } = null!;

    public void Show(BoardLine line, Action<long[]> act)
    {
        Object.Name = line.Title;
        Label.Content = line.Title;
        foreach (var value in line.Values) _readers.Add(value.Choices is null ? AddNumber(value) : AddChoice(value, Widths[line.Values.Length]));
        Go.Clicked.Add(_ =>
        {
            var values = new List<long>();
            foreach (var read in _readers)
            {
                if (read() is not { } written) return;
                values.AddRange(written);
            }
            act([.. values]);
        });
    }

    /// <summary>Adds a number field. The returned function gives null and shows a message if the input is invalid or out of range.</summary>
    private Func<long[]?> AddNumber(CheatParam value)
    {
        var field = Number.Create(Fields).Get<InputField>()!;
        field.Object.Name = value.Name;
        if (value.ByteCount == 8 || value.IsList) field.Rect.SizeDelta = field.Rect.SizeDelta with { X = Broad };
        field.Object.Child("name")!.Get<Text>()!.Content = value.Name;
        field.CharacterFilter = (_, _, letter) => char.IsAsciiDigit(letter) || letter is '-' or ' ';
        field.Value = $"{value.Default}";
        return () =>
        {
            var words = field.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var numbers = words.Select(word => long.TryParse(word, out var number) && value.IsInRange(number) ? number : (long?)null).ToList();
            if (value.IsList ? numbers.TrueForAll(number => number is not null) : numbers is [not null]) return [.. numbers.Select(number => number!.Value)];
            AndroidUtils.ShowToast($"{value.Name}: no such number");
            return null;
        };
    }

    /// <summary>Adds a drop-down list. It is refreshed whenever the account changes, because the choices may depend on it.</summary>
    private Func<long[]?> AddChoice(CheatParam value, float width)
    {
        List<(string Name, long Value)> choices = [];
        var list = Choice.Create(Fields).Get<DropDown>()!;
        list.Object.Name = value.Name;
        list.Rect.SizeDelta = list.Rect.SizeDelta with { X = width };
        Fill(value.Default);
        AccountSignals.GetDataPlayer.Listen(this, () => Fill(choices.ElementAtOrDefault(list.Value).Value));
        return () => choices.Count > 0 ? [choices[list.Value].Value] : null;

        void Fill(long? chosen)
        {
            choices = [.. value.Choices!(BoardChoices.All)];
            list.Options = choices.Count > 0 ? choices.ConvertAll(static choice => choice.Name) : [$"no {value.Name}"];
            list.SetSilently(Math.Max(0, choices.FindIndex(choice => choice.Value == chosen)));
        }
    }
}
