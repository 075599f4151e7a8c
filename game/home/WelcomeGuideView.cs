/*
 * Supplies the three pages of the guide, each with a title, a text and a function that draws its
 * picture. The functions are static and keep nothing between calls: they work out every position
 * from the area they are given, and paint from back to front. The shirt that is passed in dresses
 * the manager's own player on all three pages.
 */
namespace Vantrel.Game;

/// <summary>Explains the game to a new manager who has skipped the tutorial match.</summary>
public sealed class WelcomeGuideView()
    : GuideView(
        "Welcome!",
        new(
            "Stars matter",
            "The more stars, the better the player. Yours don't have many yet: train them, and buy better ones.",
            DrawPlayersWithStars
        ),
        new(
            "You're the boss",
            "You decide who plays, and how boldly. You hit some balls yourself: press the arrow on the ball's side just as it arrives.",
            DrawBall
        ),
        new(
            "To the top",
            "It's a long way from the qualifiers to the Vantrel Premier. Your captain can't wait to start: go and meet him!",
            DrawTrophy
        )
    )
{
    /// <summary>Draws an opponent with two stars beside a taller player of the manager's own club with five.</summary>
    static void DrawPlayersWithStars(SKCanvas canvas, SKRect area, Shirt ownShirt)
    {
        TrainingPicture.DrawBackground(canvas, area, new(0xFF6E9CFF), new(0xFF3A5FD0), new(0xFF22347F));
        // The players stand equally far from the middle: in an area 600 wide, 138 to the left and
        // 138 to the right.
        float distanceFromMiddle = area.Width * .23f;
        float leftX = area.MidX - distanceFromMiddle;
        float rightX = area.MidX + distanceFromMiddle;
        float feetY = area.Bottom - 20;
        float starsY = area.Top + 46;
        // Both players share the same ground line, so the difference between 270 and 300 shows
        // only at their heads. The stars have a line of their own, measured from the top, and stay
        // level with each other.
        Athlete.Draw(canvas, leftX, feetY, 270, Shirts.All[12].CreateAppearance(1), Pose.Stance);
        DrawStarRow(canvas, leftX, starsY, 2);
        Athlete.Draw(canvas, rightX, feetY, 300, ownShirt.CreateAppearance(), Pose.BatOnShoulder);
        DrawStarRow(canvas, rightX, starsY, 5);
    }

    static void DrawStarRow(SKCanvas canvas, float centerX, float y, int count)
    {
        const float Distance = 42;
        // Centres the row: there is one gap fewer than there are stars, and half of the gaps lie
        // left of the middle. Two stars are at -21 and +21, five run from -84 to +84. Dividing by
        // 2f matters, because a whole-number division would turn the half gap of two stars into 0
        // and push them to the right.
        float firstX = centerX - (count - 1) / 2f * Distance;
        for (int i = 0; i < count; i++)
            canvas.DrawIcon(Icon.Star, firstX + i * Distance, y, 46, Palette.Gold);
    }

    /// <summary>Draws a batsman who waits for a ball from the right, between the two arrow buttons.</summary>
    static void DrawBall(SKCanvas canvas, SKRect area, Shirt ownShirt)
    {
        TrainingPicture.DrawBackground(canvas, area, new(0xFF58E08A), new(0xFF1F9C6B), new(0xFF12505E));
        // The stumps are drawn before the batsman, so he covers them where they overlap.
        Equipment.DrawStumps(canvas, area.MidX - 120, area.Bottom - 26, 110);
        Athlete.Draw(canvas, area.MidX, area.Bottom - 20, 330, ownShirt.CreateAppearance(), Pose.BackLift);
        Equipment.DrawBall(canvas, area.MidX + 200, area.MidY + 40, 30);

        // the button on the ball's side is the one to press
        float buttonY = area.MidY - 60;
        float buttonDistance = area.Width * .39f;
        DrawButton(canvas, area.MidX - buttonDistance, buttonY, Icon.ArrowLeftBold, Palette.Text, Palette.RaisedTop);
        // The bright colours belong to the right button because the ball above is drawn right of
        // the middle. If the ball changes sides, the colours of the two buttons have to be swapped
        // as well.
        DrawButton(canvas, area.MidX + buttonDistance, buttonY, Icon.ArrowRightBold, Palette.Ink, Palette.Lime);
    }

    static void DrawButton(SKCanvas canvas, float x, float y, Icon icon, SKColor iconColor, SKColor color)
    {
        // The disc goes first, or it would cover the icon.
        canvas.DrawDisc(x, y, 50, color);
        canvas.DrawIcon(icon, x, y, 62, iconColor);
    }

    static void DrawTrophy(SKCanvas canvas, SKRect area, Shirt ownShirt)
    {
        // The background fills the whole area and has to come first. The glow, the cup and the
        // player then follow, each in front of the one before.
        canvas.DrawBox(area, 0, Fill.Vertical(Palette.RaisedLow, Palette.PanelLow.Darken(.35f)));
        Look.Rays.PaintGlow(canvas, area.MidX, area.MidY, 260, Palette.Gold, Palette.Orange);
        Trophy.DrawCup(canvas, area.MidX + 110, area.MidY + 10, 250, Metal.Gold);
        Athlete.Draw(canvas, area.MidX - 100, area.Bottom - 16, 290, ownShirt.CreateAppearance(), Pose.RaiseBat);
    }
}
