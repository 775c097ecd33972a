using System.Xml;

namespace Eightfold.Engine;

/// <summary>An error in a content file, with its location.</summary>
public sealed class ContentException(string file, int line, string problem) : Exception(new FileLocation(file, line).Describe(problem))
{
    /// <summary>Invalid XML. The reader adds the line number to its message, where it would appear twice.</summary>
    internal ContentException(string file, XmlException error) : this(file, error.LineNumber, error.Message.Split(" Line ")[0]) { }

    internal FileLocation Location { get; } = new(file, line);

    internal string Problem { get; } = problem;
}
