/*
 * Checks how a Picture looks while its source loads, after loading fails, and when the game can
 * draw it by itself, and that names and colour texts from the records are understood. A local
 * server answers with a red image, so one pixel from the middle of the screen tells what is drawn.
 * The constructor gives the game that server's address, and the server's list of requests shows
 * what the game has asked for.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

public sealed class PictureTests : IDisposable
{
    /// <summary>
    /// Has to lie inside the picture that Show places, since Seen looks at this pixel alone.
    /// </summary>
    static readonly SKPointI middle = new(360, 640);

    readonly LocalServer server = new(async (request, _, response) =>
    {
        // Only the status sets a missing picture apart: the same red image follows as the body
        // either way.
        if (!request.RawUrl!.EndsWith("red.png")) response.StatusCode = 404;
        using var red = SKSurface.Create(new SKImageInfo(8, 8));
        red.Canvas.Clear(SKColors.Red);
        using var image = red.Snapshot();
        await response.OutputStream.WriteAsync(image.Encode(SKEncodedImageFormat.Png, 100).ToArray());
    });

    readonly GameManager game;
    readonly Play play;

    public PictureTests()
    {
        game = Games.New(server.Address.TrimEnd('/'));
        play = new(game);
    }

    /// <summary>
    /// Takes a new screenshot at each call, so that a test can poll it while a picture loads.
    /// </summary>
    SKColor Seen()
    {
        using var picture = Screenshot.Take(play.Screen);
        using var pixels = SKBitmap.FromImage(picture);
        return pixels.GetPixel(middle.X, middle.Y);
    }

    Picture Show(string source) => game.parent_panel.Add(new Picture(source, 200) { Anchor = new(.5f, .5f), Otherwise = "new_default_manager_pic" });

    [Fact]
    public void It_comes_from_its_server_and_something_stands_in_until_then()
    {
        Show(server.Address + "red.png");
        play.Wait(0);
        Assert.NotEqual(SKColors.Red, Seen());
        // SKColors.Empty is fully transparent, the colour of a pixel that nothing has painted.
        Assert.NotEqual(SKColors.Empty, Seen());
        play.Until(() => Seen() == SKColors.Red);
    }

    [Fact]
    public void One_that_cannot_be_had_leaves_no_hole()
    {
        Show(server.Address + "gone.png");
        // The request must have reached the server first, or the check could pass before anything
        // has failed.
        play.Until(() => server.Asked.Count > 0);
        play.Wait(1);
        Assert.NotEqual(SKColors.Empty, Seen());
    }

    [Theory]
    [InlineData("logo_11"), InlineData("/images/logos/main/11.png"), InlineData("SPRITES/teamlogos/11")]
    public void What_the_game_can_draw_is_never_asked_for(string source)
    {
        // A path with a leading slash becomes a full address on the local server, so the game
        // could ask for it. The other sources are passed on as they are.
        var crest = Show(source.StartsWith('/') ? server.Address.TrimEnd('/') + source : source);
        play.Wait(.5);
        var drawn = Seen();
        Assert.Empty(server.Asked);
        // Another source must change the pixel, which shows that the picture itself was seen and
        // not an unchanging background.
        crest.Source = "logo_12";
        play.Wait(.5);
        Assert.NotEqual(drawn, Seen());
    }

    /// <summary>
    /// Different titles may lead to the same path, so Distinct keeps the theory from getting the
    /// same case twice.
    /// </summary>
    public static TheoryData<string> Named =>
    [
        .. Enumerable.Range(1, 6).Select(AppHelper.getNewFitnessDrawable),
        .. Enumerable.Range(1, 5).Select(AppHelper.getCardTypeImage),
        .. new[] { "LHB", "RHB", "SEAM", "SPIN", "FIELD", "WKT" }.Select(AppHelper.getTrainingTypeImage),
        .. new[]
        {
            "Players", "Matches", "Auction", "League", "PlayNow", "Stadium", "Training", "Scout", "Alliance", "WC-IC Elections", "Forum Powers",
            "Aim For Target (AFT)", "Achievements", "My Task", "Gym", "Elite Academy", "U20", "T20", "anything else",
        }.Select(AppHelper.imageFilePathForLevelUpPopup).Distinct(),
        PlayerSubSkills.getSubSkillLevelIconPath(3, true), PlayerSubSkills.getSubSkillLevelIconPath(-1, true),
        new Country { name = "South Africa" }.getflagPath(),
    ];

    [Theory, MemberData(nameof(Named))]
    public void Every_name_that_the_records_give_has_a_drawing(string name) => Assert.NotNull(Sprites.Find(name));

    /// <summary>
    /// Texts have alpha last, but SKColor takes it first: 5E5D5D64 is red 5E, green 5D, blue 5D and
    /// alpha 64, hence 0x645E5D5D. Six digits give full alpha, the seventh digit of 1234567 is
    /// ignored, and "none" gives white.
    /// </summary>
    [Theory]
    [InlineData("#0E903AFF", 0xFF0E903A), InlineData("0xFFFFFF", 0xFFFFFFFF), InlineData("5E5D5D64", 0x645E5D5D), InlineData("1234567", 0xFF123456)]
    [InlineData("none", 0xFFFFFFFF)]
    public void Colours_are_read_from_texts(string text, uint color) => Assert.Equal(new SKColor(color), Palette.hexToColor(text));

    public void Dispose() => server.Dispose();
}
