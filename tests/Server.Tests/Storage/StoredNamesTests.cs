/*
 * Reading this assembly's stored names must throw and name the clash, because the two nested
 * classes share one.
 */
namespace Eightfold.Server.Tests;

public class StoredNamesTests
{
    [StoredAs("Battle")]
    private sealed class Duel;

    [StoredAs("Battle")]
    private sealed class Siege;

    [Fact]
    public void DuplicateStoredNamesAreRejected()
    {
        var error = Assert.Throws<InvalidOperationException>(() => StoredNames.Read(typeof(StoredNamesTests).Assembly));
        Assert.Contains("Battle", error.Message);
    }
}
