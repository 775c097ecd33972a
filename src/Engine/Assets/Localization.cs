namespace Eightfold.Engine;

/// <summary>Localised texts of the current language, by key. The game provides the source.</summary>
public sealed class Localization
{
    private Func<string, string?>? _source;

    /// <summary>Raised when the language changes. Visible texts then look up their keys again.</summary>
    public event Action? Changed;

    /// <summary>Function that returns the text for a key, or null for an unknown key. Setting it raises <see cref="Changed"/>.</summary>
    public Func<string, string?>? Source
    {
        get => _source;
        set
        {
            _source = value;
            Changed?.Invoke();
        }
    }

    /// <summary>Text for a key. An unknown key is returned with a # in front.</summary>
    public string this[string key] => _source?.Invoke(key) ?? "#" + key;

    /// <summary>Whether there is a text for a key.</summary>
    public bool Contains(string key) => _source?.Invoke(key) is not null;
}
