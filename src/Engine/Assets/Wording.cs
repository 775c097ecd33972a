namespace Eightfold.Engine;

/// <summary>The words for each text key in the chosen language. The game sets where they come from.</summary>
public sealed class Wording
{
    private Func<string, string?>? _source;

    /// <summary>Told when the language changes: shown texts look their keys up again.</summary>
    public event Action? Changed;

    /// <summary>Answers null for a key it doesn't know. Setting it tells everybody that the language changed.</summary>
    public Func<string, string?>? Source
    {
        get => _source;
        set
        {
            _source = value;
            Changed?.Invoke();
        }
    }

    /// <summary>The words for a key; an unknown one shows itself behind a #.</summary>
    public string this[string key] => _source?.Invoke(key) ?? "#" + key;

    /// <summary>False for a key that will only show itself.</summary>
    public bool Knows(string key) => _source?.Invoke(key) is not null;
}
