namespace Eightfold.Engine;

/// <summary>A mistake in a file under the content folder, with the place where it stands.</summary>
public sealed class ContentException(string file, int line, string problem)
    : Exception(line > 0 ? $"{file}({line}): {problem}" : $"{file}: {problem}")
{
    public string File { get; } = file;

    /// <summary>From 1; 0 when the whole file is meant.</summary>
    public int Line { get; } = line;
}
