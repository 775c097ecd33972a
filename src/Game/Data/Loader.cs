using System.Globalization;

namespace Eightfold;

/// <summary>A kind of asset, and where it lies below the content folder. Where there is none, null comes back.</summary>
/// <param name="path">{0}, {1} … stand for what tells one from another; a name comes last.</param>
public class Loader(string path)
{
    private const string HeroFolder = "Char_{0}/";
    private const string MagicalFolder = "Char_{0}_Magic_Damage/";

    private readonly int _places = path.Count(letter => letter == '{');
    private readonly Loader? _magical;

    /// <summary>The first number is replaced by this one where there is no asset for it.</summary>
    public int? Instead { get; init; }

    /// <summary>The number that stands last: which of several variants this player gets.</summary>
    public Func<int>? Variant { get; init; }

    /// <summary>Tells of which heroes the magical variant is wanted. Where there is none, the usual one serves.</summary>
    public Func<int, bool>? IsMagical
    {
        get;
        init => (field, _magical) = (value, new Loader(path.Replace(HeroFolder, MagicalFolder)));
    }

    public string Path => path;

    private static LoadResourcesController Controller => LoadResourcesController.Instance;

    public T? Get<T>(int first = 0, int second = 0, int third = 0) where T : class, IAsset<T> => Find<T>(first, second, third);

    public T? Get<T>(string name) where T : class, IAsset<T> => Find<T>(name: name);

    public T? Get<T>(int first, string name) where T : class, IAsset<T> => Find<T>(first, name: name);

    /// <summary>The asset for a difficulty, or that for the nearest one below.</summary>
    public T? Get<T>(int mapId, int stageId, DifficultLevel difficulty) where T : class, IAsset<T>
    {
        for (; difficulty >= DifficultLevel.Normal; difficulty--)
            if (Controller.Load<T>(this, mapId, stageId, name: Enum.GetName(difficulty)) is { } asset)
                return asset;
        return null;
    }

    public string PathOf(int first = 0, int second = 0, int third = 0, string? name = null)
    {
        if (_places == 0) return path;
        object[] places = [first, second, third];
        if (name is not null) places[_places - 1] = name;
        return string.Format(CultureInfo.InvariantCulture, path, places);
    }

    private T? Find<T>(int first = 0, int second = 0, int third = 0, string? name = null) where T : class, IAsset<T>
    {
        if (Variant is not null) (first, second) = _places == 1 ? (Variant(), second) : (first, Variant());
        if (IsMagical?.Invoke(first) == true && _magical!.Find<T>(first, second, third, name) is { } magical) return magical;
        return Controller.Load<T>(this, first, second, third, name)
            ?? (Instead is { } other ? Controller.Load<T>(this, other, second, third, name) : null);
    }
}

/// <summary>The same for a type that exists: its content has to be there.</summary>
public sealed class Loader<T>(string path) : Loader(path) where T : class, IAsset<T>
{
    public T? Get(int first = 0, int second = 0, int third = 0) => Get<T>(first, second, third);

    /// <summary>One of several folders that hold the same: its name stands for {0}, and the numbers follow.</summary>
    public Loader<T> In(string folder) => new(Path.Replace("{0}", folder).Replace("{1}", "{0}")) { Instead = Instead };
}
