using System.Globalization;

namespace Eightfold;

/// <summary>A kind of asset, and where it lies below the content folder.</summary>
/// <param name="path">{0}, {1} … stand for what tells one from another; a name comes last.</param>
public class Loader(string path)
{
    private const string HeroFolder = "Char_{0}/";
    private const string MagicalFolder = "Char_{0}_Magic_Damage/";

    /// <summary>How many numbers and names tell one from another.</summary>
    public int Places { get; } = path.Count(letter => letter == '{');

    /// <summary>The first number is replaced by this one where there is no asset for it.</summary>
    public int? Instead { get; init; }

    /// <summary>The number that stands last: which of several variants this player gets.</summary>
    public RemoteConfigParam? Trial { get; init; }

    /// <summary>Of which heroes there is a variant with magical damage. Where there is none, the usual one serves.</summary>
    public MagicalHeroes Magicians
    {
        get;
        init => (field, Magical) = (value, new Loader(path.Replace(HeroFolder, MagicalFolder)));
    }

    public Loader? Magical { get; private init; }

    public string Path => path;

    public string PathOf(int first = 0, int second = 0, int third = 0, string? name = null)
    {
        if (Places == 0) return path;
        object[] places = [first, second, third];
        if (name is not null) places[Places - 1] = name;
        return string.Format(CultureInfo.InvariantCulture, path, places);
    }
}

/// <summary>The same for a type that exists: its content has to be there.</summary>
public sealed class Loader<T>(string path) : Loader(path) where T : class, IAsset<T>
{
    /// <summary>One of several folders that hold the same: its name stands for {0}, and the numbers follow.</summary>
    public Loader<T> In(string folder) => new(Path.Replace("{0}", folder).Replace("{1}", "{0}")) { Instead = Instead };
}

public enum MagicalHeroes { None, Listed, All }
