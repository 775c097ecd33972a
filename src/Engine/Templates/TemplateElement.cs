using System.Xml;

namespace Eightfold.Engine;

/// <summary>
/// An XML element of a template, with its attributes in order. Each element has its own file location, since one tree
/// may come from several files.
/// </summary>
internal sealed class TemplateElement(string name, FileLocation location)
{
    public string Name { get; } = name;

    public FileLocation Location { get; } = location;

    /// <summary>XML attributes, in their order in the file.</summary>
    public List<AttributeNode> Attributes { get; private init; } = [];

    public List<TemplateElement> Children { get; private init; } = [];

    public string Text { get; private set; } = "";

    /// <summary>Error message if this is a placeholder for an element that couldn't be read; otherwise null.</summary>
    public string? Problem { get; private init; }

    public bool IsObject => Name is "object" or "use";

    /// <summary>Whether the name is that of a class: a component, or a plain object inside one. Such names begin with a capital.</summary>
    public bool IsComponent => char.IsUpper(Name[0]);

    public AttributeNode? Find(string name) => Attributes.Find(attribute => attribute.Name == name);

    public TemplateElement Copy() => new(Name, Location)
    {
        Attributes = [.. Attributes],
        Children = Children.ConvertAll(child => child.Copy()),
        Text = Text,
        Problem = Problem,
    };

    /// <summary>Adds or replaces an attribute.</summary>
    public void Set(AttributeNode attribute)
    {
        var index = Attributes.FindIndex(other => other.Name == attribute.Name);
        if (index < 0) Attributes.Add(attribute);
        else Attributes[index] = attribute;
    }

    public static TemplateElement CreateBroken(FileLocation location, string problem) => new("object", location) { Problem = problem };

    public static TemplateElement Parse(string xml, string file)
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(xml), new XmlReaderSettings { IgnoreComments = true, IgnoreProcessingInstructions = true });
            reader.MoveToContent();
            return Read(reader, file);
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error);
        }
    }

    private static TemplateElement Read(XmlReader reader, string file)
    {
        var lines = (IXmlLineInfo)reader;
        var element = new TemplateElement(reader.Name, new FileLocation(file, lines.LineNumber));
        var isSelfClosing = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute())
            element.Attributes.Add(new AttributeNode(reader.Name, reader.Value, new FileLocation(file, lines.LineNumber)));
        if (isSelfClosing) return element;
        while (reader.Read() && reader.NodeType != XmlNodeType.EndElement)
            if (reader.NodeType == XmlNodeType.Element) element.Children.Add(Read(reader, file));
            else element.Text += reader.Value.Trim();
        return element;
    }
}

/// <summary>An XML attribute.</summary>
internal sealed record AttributeNode(string Name, string Text, FileLocation Location);
