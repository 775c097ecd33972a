/*
 * Reads the XML of a template into a tree that can be copied and changed. Parse opens the text and
 * Read builds the tree recursively, noting file and line for each element and attribute. Copy and
 * Set work on the finished tree, and Broken makes a substitute that carries a problem.
 */
using System.Xml;

namespace Eightfold.Engine;

/// <summary>
/// An element of a template as it is written, attributes in order. Elements know where they stand, since one tree may
/// come from several files.
/// </summary>
internal sealed class Element(string name, Place place)
{
    public string Name { get; } = name;

    public Place Place { get; } = place;

    public List<Setting> Settings { get; private init; } = [];

    public List<Element> Children { get; private init; } = [];

    public string Text { get; private set; } = "";

    /// <summary>Why this stands for something else, which couldn't be read.</summary>
    public string? Problem { get; private init; }

    public bool IsObject => Name is "object" or "use";

    public bool IsComponent => char.IsUpper(Name[0]);

    public Setting? Find(string name) => Settings.Find(setting => setting.Name == name);

    /// <summary>
    /// Shares the settings, which are immutable, but not the lists. Set replaces list entries, so a
    /// change to the copy doesn't reach the source.
    /// </summary>
    public Element Copy() => new(Name, Place)
    {
        Settings = [.. Settings],
        Children = Children.ConvertAll(child => child.Copy()),
        Text = Text,
        Problem = Problem,
    };

    /// <summary>Writes an attribute, or over it.</summary>
    public void Set(Setting setting)
    {
        var old = Settings.FindIndex(other => other.Name == setting.Name);
        if (old < 0) Settings.Add(setting);
        else Settings[old] = setting;
    }

    /// <summary>
    /// Named "object" so that IsObject holds and it can stand where an object would.
    /// </summary>
    public static Element Broken(Place place, string problem) => new("object", place) { Problem = problem };

    public static Element Parse(string xml, string file)
    {
        try
        {
            // Comments must be skipped, or Read would add their content to Text.
            using var reader = XmlReader.Create(new StringReader(xml), new XmlReaderSettings { IgnoreComments = true, IgnoreProcessingInstructions = true });
            reader.MoveToContent();
            return Read(reader, file);
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error);
        }
    }

    private static Element Read(XmlReader reader, string file)
    {
        var lines = (IXmlLineInfo)reader;
        var element = new Element(reader.Name, new Place(file, lines.LineNumber));
        // Must be read before moving to the attributes, where it would be false. An empty element
        // has no end tag, so without the early return the loop would consume what follows it.
        var isEmpty = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute())
            element.Settings.Add(new Setting(reader.Name, reader.Value, new Place(file, lines.LineNumber)));
        if (isEmpty) return element;
        // A nested Read stops at the child's end tag, so the one seen here is the element's own.
        // Pieces of text are trimmed and joined: "one " and " two" around a child become "onetwo".
        while (reader.Read() && reader.NodeType != XmlNodeType.EndElement)
            if (reader.NodeType == XmlNodeType.Element) element.Children.Add(Read(reader, file));
            else element.Text += reader.Value.Trim();
        return element;
    }
}

/// <summary>An attribute as it is written.</summary>
internal sealed record Setting(string Name, string Text, Place Place);
