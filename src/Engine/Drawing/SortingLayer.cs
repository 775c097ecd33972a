namespace Eightfold.Engine;

/// <summary>Primary sort key for drawing: one of a few named layers, back to front.</summary>
public readonly record struct SortingLayer(int Number)
{
    private static string[] _names =
    [
        "Background", "Default", "PrePlayer", "Enemy", "Player", "Effect", "ForeGround", "UI", "Popup", "Tutorial",
    ];

    /// <summary>Names of all layers, back to front. "Default" has to be one of them and has number 0.</summary>
    public static IReadOnlyList<string> Names
    {
        get => _names;
        set => _names = [.. value];
    }

    public string Name => _names[Math.Clamp(Number + DefaultIndex, 0, _names.Length - 1)];

    private static int DefaultIndex => Array.IndexOf(_names, "Default");

    public static bool TryParse(ReadOnlySpan<char> name, out SortingLayer layer)
    {
        for (var i = 0; i < _names.Length; i++)
        {
            if (!name.Equals(_names[i], StringComparison.OrdinalIgnoreCase)) continue;
            layer = new SortingLayer(i - DefaultIndex);
            return true;
        }
        layer = default;
        return false;
    }

    public static implicit operator SortingLayer(string name) =>
        TryParse(name, out var layer) ? layer : throw new ArgumentException($"there is no sorting layer \"{name}\"");
}
