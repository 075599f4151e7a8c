/*
 * Checks that PictureFile.Read returns null for an empty file, for plain text and for a program,
 * with a temporary file that Dispose deletes after each case.
 */
namespace Vantrel.Game.Tests;

public sealed class PictureFileTests : IDisposable
{
    readonly string path = Path.GetTempFileName();

    public void Dispose() => File.Delete(path);

    [Theory]
    [InlineData("")]
    [InlineData("Just a text")]
    public void File_that_is_not_a_picture_cannot_be_attached(string contents)
    {
        File.WriteAllText(path, contents);
        Assert.Null(PictureFile.Read(path));
    }

    [Fact]
    public void Program_cannot_be_attached()
    {
        // The test assembly itself serves as a real binary file.
        string program = typeof(PictureFileTests).Assembly.Location;
        Assert.Null(PictureFile.Read(program));
    }
}
