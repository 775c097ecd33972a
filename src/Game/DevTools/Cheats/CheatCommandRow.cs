namespace Eightfold;

/// <summary>Row of the cheat board: a command with an input field for each parameter.</summary>
public sealed class CheatCommandRow : SceneComponent
{
    /// <summary>Width of fields for long numbers and lists.</summary>
    private const float WideFieldWidth = 280;

    /// <summary>Width of drop-down lists, by the number of parameters in the row.</summary>
    private static readonly float[] ChoiceWidths = [0, 560, 380, 250, 250];

    private readonly List<Func<long[]?>> _readers = [];

    [FromTemplate] private Text Label { get; set; } = null!;

    [FromTemplate] private Transform Fields { get; set; } = null!;

    [FromTemplate] private Button RunButton { get; set; } = null!;

    [FromTemplate] private Template NumberTemplate { get; set; } = null!;

    [FromTemplate] private Template ChoiceTemplate { get; set; } = null!;

    public void Show(CheatCommand command, Action<long[]> run)
    {
        Object.Name = command.Title;
        Label.Content = command.Title;
        foreach (var parameter in command.Parameters) _readers.Add(parameter.Choices is null ? AddNumber(parameter)
            : AddChoice(parameter, ChoiceWidths[command.Parameters.Length]));
        RunButton.Clicked.Add(_ =>
        {
            var values = new List<long>();
            foreach (var read in _readers)
            {
                if (read() is not { } fieldValues) return;
                values.AddRange(fieldValues);
            }
            run([.. values]);
        });
    }

    /// <summary>Adds a number field. The returned function gives null and shows a message if the input is invalid or out of range.</summary>
    private Func<long[]?> AddNumber(CheatParam parameter)
    {
        var field = NumberTemplate.Create(Fields).Get<InputField>()!;
        field.Object.Name = parameter.Name;
        if (parameter.ByteCount == 8 || parameter.IsList) field.Rect.SizeDelta = field.Rect.SizeDelta with { X = WideFieldWidth };
        field.Object.Child("name")!.Get<Text>()!.Content = parameter.Name;
        field.CharacterFilter = (_, _, character) => char.IsAsciiDigit(character) || character is '-' or ' ';
        field.Value = $"{parameter.Default}";
        return () =>
        {
            var words = field.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var numbers = words.Select(word => long.TryParse(word, out var number) && parameter.IsInRange(number) ? number : (long?)null).ToList();
            if (parameter.IsList ? numbers.TrueForAll(number => number is not null) : numbers is [not null])
                return [.. numbers.Select(number => number!.Value)];
            Toasts.Show($"{parameter.Name}: no such number");
            return null;
        };
    }

    /// <summary>Adds a drop-down list. It is refreshed whenever the account changes, because the choices may depend on it.</summary>
    private Func<long[]?> AddChoice(CheatParam parameter, float width)
    {
        List<(string Name, long Value)> choices = [];
        var list = ChoiceTemplate.Create(Fields).Get<DropDown>()!;
        list.Object.Name = parameter.Name;
        list.Rect.SizeDelta = list.Rect.SizeDelta with { X = width };
        Fill(parameter.Default);
        AccountSignals.PartsRequestAnswered.Listen(this, () => Fill(choices.ElementAtOrDefault(list.SelectedIndex).Value));
        return () => choices.Count > 0 ? [choices[list.SelectedIndex].Value] : null;

        void Fill(long? chosen)
        {
            choices = [.. parameter.Choices!(CheatChoices.Instance)];
            list.Options = choices.Count > 0 ? choices.ConvertAll(static choice => choice.Name) : [$"no {parameter.Name}"];
            list.SetSilently(Math.Max(0, choices.FindIndex(choice => choice.Value == chosen)));
        }
    }
}
