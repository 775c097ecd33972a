using System.Xml;

namespace Eightfold.Engine;

/// <summary>A mistake in a file under the content folder, with the place where it stands.</summary>
public sealed class ContentException(string file, int line, string problem) : Exception(new Place(file, line).Name(problem))
{
    /// <summary>Broken XML; the reader writes the line into its own words, where it would stand twice.</summary>
    internal ContentException(string file, XmlException error) : this(file, error.LineNumber, error.Message.Split(" Line ")[0]) { }

    internal Place Place { get; } = new(file, line);

    internal string Problem { get; } = problem;
}
