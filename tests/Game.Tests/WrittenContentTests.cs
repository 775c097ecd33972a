/*
 * Compiles the content programs that begin with "#!" and reference no project, runs them in this
 * process and fails if what they write differs from the files on disk. A global alias makes
 * ComparedFile answer to the name File inside these programs, so a write becomes a comparison and
 * leaves the disk alone. Differences collect in a static list, which the test empties before the
 * runs and reads after them. Compiling happens in parallel, but the programs run one after
 * another, because they share the current directory of the process.
 */
using System.Globalization;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Eightfold.Tests;

/// <summary>Tables and pictures that follow a rule are written by the program beside them. Whoever changes the one has to change the other.</summary>
public class WrittenContentTests
{
    /// <summary>As the build of such a program does; only what it writes is compared.</summary>
    private const string Usings = """
        global using System; global using System.Collections.Generic; global using System.IO; global using System.Linq;
        global using System.Net.Http; global using System.Threading; global using System.Threading.Tasks;
        global using File = Eightfold.Tests.ComparedFile;
        """;

    /// <summary>
    /// Takes the platform assemblies that lie in the folder of the core library, which leaves out
    /// packages from other folders. The test assembly is added for ComparedFile.
    /// </summary>
    private static readonly List<MetadataReference> Libraries =
    [
        MetadataReference.CreateFromFile(typeof(ComparedFile).Assembly.Location),
        .. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(file => Path.GetDirectoryName(file) == Path.GetDirectoryName(typeof(object).Assembly.Location))
            .Select(file => MetadataReference.CreateFromFile(file)),
    ];

    [Fact]
    public void EveryProgramWritesWhatIsThere()
    {
        ComparedFile.Differences.Clear();
        var (folder, culture) = (Directory.GetCurrentDirectory(), CultureInfo.CurrentCulture);
        try
        {
            // ToList ends the compiling before the first program runs. Otherwise the change of
            // directory below could overlap with paths still being resolved.
            foreach (var (file, program) in Writers().AsParallel().Select(file => (file, Compile(file))).ToList())
            {
                Directory.SetCurrentDirectory(Path.GetDirectoryName(file)!);
                // The entry point takes one argument, its string array: "write" for economy.cs, an
                // empty array for the others.
                System.Reflection.Assembly.Load(program).EntryPoint!.Invoke(null, [Path.GetFileName(file) == "economy.cs" ? new[] { "write" } : []]);
            }
        }
        finally
        {
            Directory.SetCurrentDirectory(folder);
            CultureInfo.CurrentCulture = culture;
        }
        Assert.True(ComparedFile.Differences.Count == 0, string.Join('\n', ComparedFile.Differences));
    }

    /// <summary>Those that need the game measure or film something.</summary>
    private static List<string> Writers() =>
    [
        .. from file in Directory.EnumerateFiles(TestWorld.ContentFolder, "*.cs", SearchOption.AllDirectories)
           let lines = File.ReadAllLines(file)
           where lines[0].StartsWith("#!") && !Array.Exists(lines, line => line.StartsWith("#:project"))
           select file,
    ];

    private static byte[] Compile(string file)
    {
        var parts = File.ReadLines(file)
            .Where(line => line.StartsWith("#:include "))
            .Select(line => Path.GetFullPath(Path.Combine(Path.GetDirectoryName(file)!, line.Split(' ')[1])));
        var compilation = CSharpCompilation.Create(Path.GetFileNameWithoutExtension(file),
            parts.Prepend(file).Select(part => Parse(File.ReadAllText(part), part)).Append(Parse(Usings)), Libraries,
            new CSharpCompilationOptions(OutputKind.ConsoleApplication, optimizationLevel: OptimizationLevel.Release));
        using var program = new MemoryStream();
        var result = compilation.Emit(program);
        Assert.True(result.Success, string.Join('\n', result.Diagnostics.Where(problem => problem.Severity == DiagnosticSeverity.Error)));
        return program.ToArray();
    }

    /// <summary>What is said to the build is nothing to the compiler.</summary>
    private static SyntaxTree Parse(string text, string path = "") =>
        CSharpSyntaxTree.ParseText(text.Replace("\n#:", "\n//").Replace("#!", "//"), new CSharpParseOptions(LanguageVersion.Preview), path);
}

/// <summary>Stands in for <see cref="File"/> where a program is only to be compared.</summary>
public static class ComparedFile
{
    public static List<string> Differences { get; } = [];

    /// <summary>
    /// Reading goes to the disk, so a program that reads back a file it has written gets the old
    /// content.
    /// </summary>
    public static bool Exists(string file) => File.Exists(file);

    public static string ReadAllText(string file) => File.ReadAllText(file);

    public static IEnumerable<string> ReadLines(string file) => File.ReadLines(file);

    public static string[] ReadAllLines(string file) => File.ReadAllLines(file);

    /// <summary>
    /// Lines end with \n on any platform, and WriteAllText splits there too, so a \r in the stored
    /// file counts as a difference.
    /// </summary>
    public static void WriteAllLines(string file, IEnumerable<string> lines) => WriteAllText(file, string.Concat(lines.Select(line => line + '\n')));

    public static void WriteAllText(string file, string text)
    {
        var (there, written) = (File.Exists(file) ? File.ReadAllText(file).Split('\n') : [], text.Split('\n'));
        var line = Enumerable.Range(0, Math.Max(there.Length, written.Length))
            .FirstOrDefault(i => there.ElementAtOrDefault(i) != written.ElementAtOrDefault(i), -1);
        if (line >= 0)
            Differences.Add(
                $"{Path.GetRelativePath(TestWorld.ContentFolder, Path.GetFullPath(file))}({line + 1}): \"{there.ElementAtOrDefault(line)}\" is there, its program writes \"{written.ElementAtOrDefault(line)}\"");
    }
}
