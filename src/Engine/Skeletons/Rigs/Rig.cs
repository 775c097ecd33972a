using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Eightfold.Engine;

/// <summary>
/// A unit's drawing: content/rigs/NAME.svg. Each group below the root is a part. The group's origin is the joint,
/// <c>data-parent</c> the parent part, and its position in the file the drawing order. A group with <c>data-skin</c>
/// contains other drawings for some of the parts; so does a separate file, content/skins/NAME.svg.
/// </summary>
internal sealed class Rig : IAsset<Rig>
{
    private readonly Atlas _atlas;
    private readonly Dictionary<(Color, bool), RigSheet> _sheets = [];
    private readonly Dictionary<(RigPart, Color, bool), RigSheet> _singlePartSheets = [];

    private Rig(AssetStore assets, string file, XElement root, string name)
    {
        (_atlas, File, FullPath, Name) = (assets.Atlas, file, assets.FindFile(file)!, name);
        MotionSetName = (string?)root.Attribute("data-motion") ?? "humanoid";
        Scale = ReadNumber(root, "data-size", 1);
        FittedHeight = ReadNumber(root, "data-height", 600);
        Glow = Color.TryParse((string?)root.Attribute("data-glow"), out var glow) ? glow : Color.White;
        Definitions = root.Elements().FirstOrDefault(e => e.Name.LocalName == "defs");
        var groups = root.Elements().Where(e => e.Name.LocalName == "g").ToList();
        Parts = [.. groups.Where(g => g.Attribute("data-skin") is null).Select(ReadPart)];
        foreach (var skin in groups.Where(g => g.Attribute("data-skin") is not null))
            Skins[(string)skin.Attribute("data-skin")!] = [.. skin.Elements().Select(ReadPart)];
    }

    public string File { get; }

    /// <summary>Full path of the file on disk.</summary>
    public string FullPath { get; }

    public string Name { get; }

    /// <summary>Name of the motion set that animates the unit.</summary>
    public string MotionSetName { get; }

    /// <summary>Scale factor of the unit, relative to its drawing.</summary>
    public float Scale { get; }

    /// <summary>Height that fills a UI element when the unit is shown in the user interface, in units of the drawing.</summary>
    public float FittedHeight { get; }

    /// <summary>Default colour of the glowing shapes.</summary>
    public Color Glow { get; }

    /// <summary>Gradients, filters and shapes that the parts use.</summary>
    public XElement? Definitions { get; }

    /// <summary>Back to front.</summary>
    public RigPart[] Parts { get; }

    public Dictionary<string, RigPart[]> Skins { get; } = [];

    public static Rig? Load(AssetStore assets, string name)
    {
        var file = assets.FindFile($"rigs/{name}.svg") is null ? $"skins/{name}.svg" : $"rigs/{name}.svg";
        if (assets.ReadText(file) is not { } text) return null;
        try
        {
            return new Rig(assets, file, XDocument.Parse(text, LoadOptions.SetLineInfo).Root!, name);
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error.LineNumber, error.Message);
        }
    }

    /// <summary>Returns the sprite sheet of all parts, optionally with another glow colour.</summary>
    /// <param name="isHighResolution">Whether a higher resolution is needed, for a figure that is larger than in a fight.</param>
    public RigSheet GetSheet(Color? glow = null, bool isHighResolution = false)
    {
        var key = (glow ?? Glow, isHighResolution);
        if (_sheets.TryGetValue(key, out var sheet)) return sheet;
        return _sheets[key] = new RigSheet(_atlas, this, [.. Parts, .. Skins.Values.SelectMany(skin => skin)], key.Item1, isHighResolution);
    }

    /// <summary>Returns the sprite sheet of a single part, for a unit whose other parts have another glow colour.</summary>
    public RigSheet GetSheet(RigPart part, Color glow, bool isHighResolution)
    {
        if (!_singlePartSheets.TryGetValue((part, glow, isHighResolution), out var sheet))
            _singlePartSheets[(part, glow, isHighResolution)] = sheet = new RigSheet(_atlas, this, [part], glow, isHighResolution);
        return sheet;
    }

    public ContentException CreateError(XElement element, string problem) => new(File, ((IXmlLineInfo)element).LineNumber, problem);

    private RigPart ReadPart(XElement group)
    {
        var id = (string?)group.Attribute("id") ?? throw CreateError(group, "a part has no id");
        var transform = SvgBounds.ParseTransform((string?)group.Attribute("transform"));
        var eye = ReadNumbers(group, "data-eye");
        var tip = ReadNumbers(group, "data-tip");
        return new RigPart(id[(id.LastIndexOf('.') + 1)..], group)
        {
            Rig = this,
            ParentName = (string?)group.Attribute("data-parent"),
            Joint = transform.Translation,
            Angle = MathF.Atan2(transform.M12, transform.M11) * (180 / MathF.PI),
            Length = group.Attribute("data-length") is null ? null : ReadNumber(group, "data-length", 0),
            Tip = tip is null ? null : new Vector2(tip[0], tip[1]),
            Eye = eye is null ? null : new Vector2(eye[0], eye[1]),
            Bounds = SvgBounds.Of(group.Elements().Where(e => PartLayerExtensions.Of(e) == PartLayer.Ink), Definitions),
        };
    }

    private float ReadNumber(XElement element, string attribute, float fallback) =>
        ReadNumbers(element, attribute) is { } numbers ? numbers[0] : fallback;

    private float[]? ReadNumbers(XElement element, string attribute)
    {
        if ((string?)element.Attribute(attribute) is not { } text) return null;
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                throw CreateError(element, $"\"{text}\" is no {attribute}");
        return numbers;
    }
}
