using System.Xml;

namespace Eightfold.Engine;

/// <summary>An error in a content file, with its location.</summary>
public sealed class ContentException(string file, int line, string problem) : Exception(new FileLocation(file, line).Describe(problem))
{
    /// <summary>
    /// Creates the exception for invalid XML. The XML reader's message ends with the line number, which is removed
    /// because the location already contains it.
    /// </summary>
    internal ContentException(string file, XmlException error) : this(file, error.LineNumber, error.Message.Split(" Line ")[0]) { }

    internal FileLocation Location { get; } = new(file, line);

    internal string Problem { get; } = problem;
}
