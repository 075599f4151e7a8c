using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class SupportTests : ClubTests
{
    /// <summary>A photo has more bytes than a server takes in.</summary>
    [Fact]
    public void A_picture_of_any_size_goes_along_with_a_question()
    {
        string path = Path.GetTempFileName();
        using (var photo = new SKBitmap(2400, 1800))
        {
            new Random(7).NextBytes(photo.GetPixelSpan());
            using var file = photo.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(path, file.ToArray());
        }
        Go(new ToSupport());
        Play.Tap("Elite Academy");
        Play.Tap(Play.Screen.FindDeep<SupportView>()!.Issue);
        Play.Type("What is this?");
        // what isn't sent yet waits for him, with what it is about
        Play.Screen.Guarded(Game.Destroy);
        OpenGame();
        Play.Until(() => Game.Frame != null);
        Go(new ToSupport());
        Play.See("What is this?");
        var page = Play.Screen.FindDeep<SupportView>()!;
        page.Attached = PictureFile.Read(path);
        File.Delete(path);
        Play.Tap(page.Submit);
        Play.See("It's settled");
        lock (World.Gate) Assert.EndsWith(".jpg", World.SupportQuestions.Single().Picture);
        // what he was told to press doesn't lie over what it opens
        Play.Wait(1);
        Assert.True(Game.Dialogs.ShowsToast);
        Play.Tap("Talk", "This is an automatic answer");
        Assert.False(Game.Dialogs.ShowsToast);
    }

    [Fact]
    public void What_is_no_picture_is_not_sent()
    {
        string empty = Path.GetTempFileName();
        foreach (string path in new[] { typeof(SupportTests).Assembly.Location, empty }) Assert.Null(PictureFile.Read(path));
        File.Delete(empty);
    }
}
