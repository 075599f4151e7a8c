using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class SupportTests : ClubTests
{
    [Fact]
    public void Unsent_question_is_kept_with_its_topic_when_the_game_is_restarted()
    {
        EnterQuestion("Elite Academy", "What is this?");

        Driver.Screen.RunGuarded(Game.Destroy);
        OpenGame();
        Driver.WaitUntil(() => Game.Frame != null);
        Go(new ToSupport());

        Driver.See("What is this?");
        SendQuestion();
        Assert.Equal("Elite Academy", ReadWorld(() => Assert.Single(World.SupportQuestions)).Category);
    }

    /// <summary>Writes a question to the server's operator, but doesn't send it.</summary>
    void EnterQuestion(string topic, string question)
    {
        Go(new ToSupport());
        Driver.Tap(topic);
        Driver.Tap(Driver.Screen.FindDeep<SupportView>()!.Issue);
        Driver.Type(question);
    }

    void SendQuestion()
    {
        Driver.Tap(Driver.Screen.FindDeep<SupportView>()!.Submit);
        Driver.See("Mark as solved"); // a button below the sent question
    }

    [Fact]
    public void Picture_that_is_too_large_for_the_server_is_sent_as_a_smaller_copy()
    {
        EnterQuestion("Elite Academy", "What is this?");
        AttachLargePngPicture();

        SendQuestion();

        string sentPicture = ReadWorld(() => Assert.Single(World.SupportQuestions)).Picture;
        Assert.EndsWith(".jpg", sentPicture);
    }

    /// <summary>Attaches a PNG picture with random colours, which can't be compressed.</summary>
    void AttachLargePngPicture()
    {
        string path = Path.GetTempFileName();
        using var photo = new SKBitmap(2400, 1800);
        new Random(7).NextBytes(photo.GetPixelSpan());
        using (var file = photo.Encode(SKEncodedImageFormat.Png, 100))
            File.WriteAllBytes(path, file.ToArray());
        Driver.Screen.FindDeep<SupportView>()!.Attachment = PictureFile.Read(path);
        File.Delete(path);
    }

    /// <summary>
    /// The toast tells the manager to press "Talk", and must not cover the chat that this button opens.
    /// </summary>
    [Fact]
    public void Toast_about_a_sent_question_disappears_when_its_chat_is_opened()
    {
        EnterQuestion("Elite Academy", "What is this?");
        SendQuestion();
        Driver.Settle();
        Assert.True(Game.Dialogs.ShowsToast);

        Driver.Tap("Talk", until: "This is an automatic answer");

        Assert.False(Game.Dialogs.ShowsToast);
    }
}
