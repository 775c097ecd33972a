/*
 * Parses the sources of one project, compiles them in memory with Roslyn and resolves each name to
 * the folder that declares it. A name is a violation if its declaring folder stands later in
 * FolderOrder than the folder that uses it. Nothing is emitted or run; the compilation only serves
 * to look up symbols and diagnostics.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Eightfold.Tests;

/// <summary>Checks that each source folder only depends on folders below it, so that it can be read and changed on its own.</summary>
public class DependencyTests
{
    /// <summary>Global usings that the build adds to every file.</summary>
    private const string Usings = """
        global using System; global using System.Collections.Generic; global using System.IO; global using System.Linq;
        global using System.Net.Http; global using System.Threading; global using System.Threading.Tasks;
        global using Eightfold.Engine; global using static Eightfold.Engine.EngineObject;
        """;

    /// <summary>Folders of each project, from the lowest to the highest.</summary>
    private static readonly Dictionary<string, string[]> FolderOrder = new()
    {
        ["Shared"] = ["Core", "Data", "Net", "Items", "Account", "Pets", "Rules", "Shop", "LiveEvents", "Modes", "DevTools"],
        ["Game"] = ["Analytics", "Core", "Net", "Account", "Battle", "Ui", "Shop", "LiveEvents", "Tutorial", "Modes", "Menu", "DevTools"],
    };

    /// <summary>
    /// The project name serves three purposes: folder below src, key of FolderOrder and suffix of
    /// the assembly name. A further project needs all three to match.
    /// </summary>
    [Theory]
    [InlineData("Shared")]
    [InlineData("Game")]
    public void FoldersDependOnLowerFoldersOnly(string project)
    {
        var source = Path.Combine(TestWorld.ContentFolder, "..", "src", project);
        var files = Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories).AsParallel()
            .Select(file => CSharpSyntaxTree.ParseText(File.ReadAllText(file), path: file)).ToList();
        // The global usings join the compilation but not the list of files, because their tree has
        // no path from which a folder could be derived.
        var compilation = CSharpCompilation.Create($"Eightfold.{project}", files.Append(CSharpSyntaxTree.ParseText(Usings)), GetReferences(project));
        // Symbols from referenced assemblies have no declaring syntax, so MinBy gives null and
        // they drop out. In Game, a name used in Battle (4) and declared in Ui (5) is reported as
        // "Battle -> Ui"; the other way round is allowed.
        var violations = from file in files.AsParallel()
            let folder = FolderOf(file)
            let semanticModel = compilation.GetSemanticModel(file)
            from name in file.GetRoot().DescendantNodes().OfType<SimpleNameSyntax>()
            let symbol = semanticModel.GetSymbolInfo(name).Symbol
            where symbol is not (null or INamespaceSymbol)
            // A partial type in several folders belongs to the lowest of them.
            let declaringFolder = symbol.DeclaringSyntaxReferences.Select(reference => FolderOf(reference.SyntaxTree)).MinBy(Height)
            where declaringFolder is not null && Height(declaringFolder) > Height(folder)
            select $"{folder} -> {declaringFolder}: {name.Identifier.Text} in {Path.GetFileName(file.FilePath)}";
        // The query runs in parallel and yields in no fixed order, so sorting keeps the failure
        // message the same from run to run.
        Assert.Equal([], violations.Distinct().Order());
        // Unresolved types would hide dependencies.
        Assert.DoesNotContain(compilation.GetDeclarationDiagnostics(), error => error.Id == "CS0246");

        // A file directly in the source root gets its own file name as its folder.
        string FolderOf(SyntaxTree file) => Path.GetRelativePath(source, file.FilePath).Split(Path.DirectorySeparatorChar)[0];
        // A folder that isn't listed gets -1 and so counts as the lowest: others may use it, but
        // it may use no listed folder.
        int Height(string folder) => Array.IndexOf(FolderOrder[project], folder);
    }

    /// <summary>
    /// Takes the assemblies that the running tests were started with. The project under test is
    /// left out, since its types come from source and would otherwise exist twice.
    /// </summary>
    private static IEnumerable<MetadataReference> GetReferences(string project) =>
        from file in ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
        let name = Path.GetFileNameWithoutExtension(file)
        where name != "Eightfold.Game" && name != $"Eightfold.{project}"
        select MetadataReference.CreateFromFile(file);
}
