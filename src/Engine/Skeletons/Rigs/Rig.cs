using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Eightfold.Engine;

/// <summary>
/// A unit's drawing: content/rigs/NAME.svg. Each group below the root is a part: its origin is the joint it turns
/// about, <c>data-parent</c> the part that carries it, its place in the file the drawing order. A group with
/// <c>data-skin</c> holds other drawings for some of the parts; so does a file of its own, content/skins/NAME.svg.
/// </summary>
internal sealed class Rig : IAsset<Rig>
{
    private readonly Atlas _atlas;
    private readonly Dictionary<(Color, bool), RigSheet> _sheets = [];
    private readonly Dictionary<(RigPart, Color, bool), RigSheet> _alone = [];

    private Rig(AssetStore assets, string file, XElement root, string name)
    {
        (_atlas, File, FullPath, Name) = (assets.Atlas, file, assets.Find(file)!, name);
        Motion = (string?)root.Attribute("data-motion") ?? "humanoid";
        Size = Number(root, "data-size", 1);
        Height = Number(root, "data-height", 600);
        Glow = Color.TryParse((string?)root.Attribute("data-glow"), out var glow) ? glow : Color.White;
        Definitions = root.Elements().FirstOrDefault(e => e.Name.LocalName == "defs");
        var groups = root.Elements().Where(e => e.Name.LocalName == "g").ToList();
        Parts = [.. groups.Where(g => g.Attribute("data-skin") is null).Select(Part)];
        foreach (var skin in groups.Where(g => g.Attribute("data-skin") is not null))
            Skins[(string)skin.Attribute("data-skin")!] = [.. skin.Elements().Select(Part)];
    }

    public string File { get; }

    /// <summary>Where the file lies on the disk.</summary>
    public string FullPath { get; }

    public string Name { get; }

    /// <summary>The motion set that moves it.</summary>
    public string Motion { get; }

    /// <summary>How large the drawing is shown.</summary>
    public float Size { get; }

    /// <summary>Units of the drawing that fill the height of an element of the user interface.</summary>
    public float Height { get; }

    /// <summary>The colour of what shines on it.</summary>
    public Color Glow { get; }

    /// <summary>Gradients, filters and shapes that the parts use.</summary>
    public XElement? Definitions { get; }

    /// <summary>Back to front.</summary>
    public RigPart[] Parts { get; }

    public Dictionary<string, RigPart[]> Skins { get; } = [];

    public static Rig? Load(AssetStore assets, string name)
    {
        var file = assets.Find($"rigs/{name}.svg") is null ? $"skins/{name}.svg" : $"rigs/{name}.svg";
        if (assets.Text(file) is not { } text) return null;
        try
        {
            return new Rig(assets, file, XDocument.Parse(text, LoadOptions.SetLineInfo).Root!, name);
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error.LineNumber, error.Message);
        }
    }

    /// <summary>Its parts as pixels, what shines in another colour if wanted.</summary>
    /// <param name="isFine">For a figure that stands larger than in a fight.</param>
    public RigSheet Sheet(Color? glow = null, bool isFine = false)
    {
        var key = (glow ?? Glow, isFine);
        if (_sheets.TryGetValue(key, out var sheet)) return sheet;
        return _sheets[key] = new RigSheet(_atlas, this, [.. Parts, .. Skins.Values.SelectMany(skin => skin)], key.Item1, isFine);
    }

    /// <summary>One part alone, for a unit whose other parts shine in another colour.</summary>
    public RigSheet Sheet(RigPart part, Color glow, bool isFine)
    {
        if (!_alone.TryGetValue((part, glow, isFine), out var sheet)) _alone[(part, glow, isFine)] = sheet = new RigSheet(_atlas, this, [part], glow, isFine);
        return sheet;
    }

    public ContentException Mistake(XElement at, string problem) => new(File, ((IXmlLineInfo)at).LineNumber, problem);

    private RigPart Part(XElement group)
    {
        var id = (string?)group.Attribute("id") ?? throw Mistake(group, "a part has no id");
        var at = DrawnArea.Transform((string?)group.Attribute("transform"));
        var eye = Numbers(group, "data-eye");
        var tip = Numbers(group, "data-tip");
        return new RigPart(id[(id.LastIndexOf('.') + 1)..], group)
        {
            Rig = this,
            Parent = (string?)group.Attribute("data-parent"),
            Joint = at.Translation,
            Angle = MathF.Atan2(at.M12, at.M11) * (180 / MathF.PI),
            Length = group.Attribute("data-length") is null ? null : Number(group, "data-length", 0),
            Tip = tip is null ? null : new Vector2(tip[0], tip[1]),
            Eye = eye is null ? null : new Vector2(eye[0], eye[1]),
            Box = DrawnArea.Of(group.Elements().Where(e => PartLayers.Of(e) == PartLayer.Ink), Definitions),
        };
    }

    private float Number(XElement element, string attribute, float otherwise) =>
        Numbers(element, attribute) is { } numbers ? numbers[0] : otherwise;

    private float[]? Numbers(XElement element, string attribute)
    {
        if ((string?)element.Attribute(attribute) is not { } text) return null;
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                throw Mistake(element, $"\"{text}\" is no {attribute}");
        return numbers;
    }
}
