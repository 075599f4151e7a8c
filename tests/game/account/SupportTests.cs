using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class SupportTests : ClubTests
{
    /// <summary>The photo is larger than the server accepts, so the game has to send a smaller copy.</summary>
    [Fact]
    public void Pictures_of_any_size_can_be_attached_to_a_support_question()
    {
        string path = Path.GetTempFileName();
        using (var photo = new SKBitmap(2400, 1800))
        {
            new Random(7).NextBytes(photo.GetPixelSpan());
            using var file = photo.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(path, file.ToArray());
        }
        Go(new ToSupport());
        Driver.Tap("Elite Academy");
        Driver.Tap(Driver.Screen.FindDeep<SupportView>()!.Issue);
        Driver.Type("What is this?");
        // an unsent question is kept with its topic when the game is restarted
        Driver.Screen.RunGuarded(Game.Destroy);
        OpenGame();
        Driver.WaitUntil(() => Game.Frame != null);
        Go(new ToSupport());
        Driver.See("What is this?");
        var page = Driver.Screen.FindDeep<SupportView>()!;
        page.Attachment = PictureFile.Read(path);
        File.Delete(path);
        Driver.Tap(page.Submit);
        Driver.See("Mark as solved");
        lock (World.Gate)
            Assert.EndsWith(".jpg", World.SupportQuestions.Single().Picture);
        // the toast that says to press "Talk" must not cover the chat that this button opens
        Driver.Wait(1);
        Assert.True(Game.Dialogs.ShowsToast);
        Driver.Tap("Talk", "This is an automatic answer");
        Assert.False(Game.Dialogs.ShowsToast);
    }

    [Fact]
    public void Files_that_are_not_pictures_cannot_be_attached()
    {
        string empty = Path.GetTempFileName();
        foreach (string path in new[] { typeof(SupportTests).Assembly.Location, empty })
            Assert.Null(PictureFile.Read(path));
        File.Delete(empty);
    }
}
