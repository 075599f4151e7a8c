using System.Numerics;

namespace Vantrel.Look;

/// <summary>Draws legs and arms, and what is worn on them.</summary>
readonly ref partial struct Body
{
    /// <summary>
    /// Returns the position of a knee or elbow, given the ends of the limb, the lengths of its two parts, and the
    /// direction in which it bends.
    /// </summary>
    static Vector3 Joint(Vector3 from, Vector3 to, float first, float second, Vector3 towards)
    {
        var direction = to - from;
        float length = Math.Max(1, direction.Length());
        float reach = Math.Min(length, first + second - .5f);
        direction /= length;
        float along = (first * first - second * second + reach * reach) / (2 * reach);
        var side = towards - direction * Vector3.Dot(towards, direction);
        return from
            + direction * along
            + Vector3.Normalize(side) * MathF.Sqrt(Math.Max(0, first * first - along * along));
    }

    Vector3 Toes(int side) => Posture.Forward(posture.Hips + side * 14);

    Vector3 HipJoint(int side) => posture.Hip + Posture.Right(posture.Hips) * side * 8.5f * broad;

    Vector3 Knee(int side, Vector3 foot) =>
        Joint(HipJoint(side), foot + new Vector3(0, 0, Ankle), Thigh, Shin, Toes(side));

    void Leg(int side, Vector3 foot)
    {
        var toes = Toes(side);
        Vector3 hip = HipJoint(side);
        Vector3 knee = Knee(side, foot);
        Vector3 ankle = foot + new Vector3(0, 0, Ankle);
        // if a foot is out of reach, moves it closer, so that the leg isn't stretched
        if (Vector3.Distance(knee, ankle) > Shin + 1)
            ankle = knee + Vector3.Normalize(ankle - knee) * Shin;
        bool pads = outfit.Guards != Guards.None;
        bool away = toes.Y > .3f;
        if (away)
            Shoe(ankle, toes, foot.Z);
        if (pads && away)
            Pad(hip, knee, ankle, toes);
        Bent(
            At(hip),
            At(knee),
            At(ankle),
            14.5f * broad,
            (pads ? 9.5f : 10.5f) * broad,
            (pads ? 6.5f : 7) * broad,
            look.Trousers
        );
        if (pads && away)
            Straps(At(knee), At(ankle));
        if (!away)
            Shoe(ankle, toes, foot.Z);
        if (pads && !away)
            Pad(hip, knee, ankle, toes);
    }

    void Shoe(Vector3 ankle, Vector3 toes, float lift)
    {
        // the toes of a raised foot point down
        float drop = Math.Clamp(lift * .5f, 0, 13);
        SKPoint heel = At(ankle - toes * 4 - new Vector3(0, 0, 4));
        SKPoint toe = At(ankle + toes * (13 - drop * .3f) - new Vector3(0, 0, 5 + drop));
        float size = sight.Small ? 1.25f : 1;
        Straight(heel, toe, 6.8f * size, 5.8f * size, white);
        if (!sight.Small)
            Line(new(heel.X, heel.Y + 5), new(toe.X, toe.Y + 4), look.Trim.Darker(.1f), 2.4f);
    }

    /// <summary>Draws a pad in front of the shin. From behind, only its sides are visible.</summary>
    void Pad(Vector3 hip, Vector3 knee, Vector3 ankle, Vector3 toes)
    {
        var front = toes * 4.5f;
        SKPoint top = At(knee + (hip - knee) * .3f + front);
        SKPoint bend = At(knee + front);
        SKPoint low = At(ankle + (knee - ankle) * .1f + front * .7f);
        float size = sight.Small ? 1.2f : 1;
        Bent(top, bend, low, 10.5f * size, 12 * size, 9 * size, white);
        if (toes.Y > .3f || sight.Small)
        {
            if (toes.Y <= .3f)
                Across(bend, low, 13 * size, look.Trim, 5);
            return;
        }
        float dx = low.X - bend.X;
        float dy = low.Y - bend.Y;
        float length = Math.Max(1, MathF.Sqrt(dx * dx + dy * dy));
        foreach (float around in new[] { -.62f, 0, .62f })
        {
            var (sin, cos) = MathF.SinCos(around);
            if (-toes.Y * cos - toes.X * sin < .15f)
                continue;
            float aside = 10 * (toes.X * cos - toes.Y * sin);
            float x = dy / length * aside;
            float y = -dx / length * aside;
            Line(
                new(bend.X + x + dx * .2f, bend.Y + y + dy * .2f),
                new(bend.X + x * .8f + dx * .96f, bend.Y + y * .8f + dy * .96f),
                rib.Opacity(.85f),
                1.7f
            );
        }
        Across(bend, low, 12, look.Trim, 4);
    }

    /// <summary>Draws a band across a limb at <paramref name="at"/>.</summary>
    /// <param name="towards">Another point on the limb, which gives its direction.</param>
    void Across(SKPoint at, SKPoint towards, float half, SKColor color, float width)
    {
        float dx = towards.X - at.X;
        float dy = towards.Y - at.Y;
        float length = Math.Max(1, MathF.Sqrt(dx * dx + dy * dy));
        Line(
            new(at.X - dy / length * half, at.Y + dx / length * half),
            new(at.X + dy / length * half, at.Y - dx / length * half),
            color,
            width,
            round: false
        );
    }

    void Straps(SKPoint knee, SKPoint ankle)
    {
        for (int i = 0; i < 3; i++)
            Across(
                Geometry.Lerp(knee, ankle, .1f + i * .32f),
                ankle,
                (10.5f - i) * broad,
                i == 0 ? look.Trim : white.Darker(.08f),
                4.4f
            );
    }

    Vector3 Shoulder(int side) =>
        posture.Neck + Posture.Right(posture.Shoulders) * side * (ShoulderWidth + 5.5f) - new Vector3(0, 0, 5);

    Vector3 Elbow(int side, Vector3 hand)
    {
        Vector3 right = Posture.Right(posture.Shoulders);
        Vector3 forward = Posture.Forward(posture.Shoulders);
        Vector3 shoulder = Shoulder(side);
        // elbows hang down, but those of raised arms point sideways
        float raised = Math.Clamp((hand.Z - shoulder.Z) / 40, 0, 1);
        return Joint(
            shoulder,
            hand,
            UpperArm,
            Forearm,
            right * side * (.5f + .6f * raised) - forward * (.35f - .5f * raised) - Vector3.UnitZ * (1 - raised)
        );
    }

    /// <summary>Returns the position of a hand, moved towards the shoulder if it is out of the arm's reach.</summary>
    Vector3 LimitReach(int side, Vector3 hand)
    {
        var arm = hand - Shoulder(side);
        const float Reach = UpperArm + Forearm;
        return arm.Length() <= Reach ? hand : Shoulder(side) + arm * (Reach / arm.Length());
    }

    void Arm(int side, Vector3 hand)
    {
        SKPoint from = At(Shoulder(side));
        SKPoint bend = At(Elbow(side, hand));
        SKPoint end = At(LimitReach(side, hand));
        Bent(from, bend, end, 7 * broad, 6.6f * broad, 4.9f * broad, look.Skin);
        var cuff = Geometry.Lerp(from, bend, .74f);
        Straight(from, cuff, 10.8f * broad, 9.2f * broad, look.Shirt);
        if (sight.Small)
            return;
        Across(Geometry.Lerp(from, bend, .82f), bend, 9.2f * broad, look.Trim, 3.6f);
        // covers the seam between the shirt and the sleeve
        var neck = At(posture.Neck - new Vector3(0, 0, 8));
        paint.Color = Light(look.Shirt);
        canvas.DrawCircle(Geometry.Lerp(TowardsLight(from, 1), neck, .2f), 8.6f * broad, paint);
    }

    void Hand(int side, Vector3 place)
    {
        SKPoint elbow = At(Elbow(side, place));
        SKPoint hand = At(LimitReach(side, place));
        float size = sight.Small ? 1.4f : 1;
        float along = MathF.Atan2(hand.Y - elbow.Y, hand.X - elbow.X) * 180 / MathF.PI;
        if (ball && side == BallSide)
        {
            float dx = hand.X - elbow.X;
            float dy = hand.Y - elbow.Y;
            float length = Math.Max(1, MathF.Sqrt(dx * dx + dy * dy));
            Ball(new(hand.X + dx / length * 8, hand.Y + dy / length * 8), 6.6f * size);
        }
        if (outfit.Guards == Guards.None)
        {
            if (!sight.Small)
            {
                paint.Color = Shade(look.Skin);
                canvas.DrawCircle(hand, 7, paint);
            }
            paint.Color = look.Skin;
            canvas.DrawCircle(hand, 6 * size, paint);
            if (sight.Small)
                return;
            using var fist = canvas.Transform(hand.X, hand.Y, turn: along);
            Line(new(-2, -5), new(4, -6), look.Skin, 4);
            Line(new(1, 1.5f), new(5, 1.5f), look.Skin.Darker(.28f), 1.2f);
            return;
        }
        bool grips = HasBat && HoldsBat(place);
        bool keeps = outfit.Guards == Guards.Keeping;
        var grip = grips ? At(posture.Bat) : default;
        using var glove = canvas.Transform(
            hand.X,
            hand.Y,
            size,
            grips ? MathF.Atan2(grip.Y, grip.X) * 180 / MathF.PI : along
        );
        var (cloth, seam) = keeps ? (look.Trim, white) : (white, look.Trim);
        var box = keeps ? new SKRect(-9, -10, 13, 10) : new SKRect(-7.5f, -8.5f, 7.5f, 8.5f);
        paint.Color = cloth.Darker(.45f);
        canvas.DrawRoundRect(box.Grown(1.1f), 6, 6, paint);
        paint.Color = cloth;
        canvas.DrawRoundRect(box, 5.5f, 5.5f, paint);
        if (sight.Small)
            return;
        if (keeps)
        {
            Line(new(-5, -8), new(-5, 8), seam, 2.4f);
            Line(new(3, -3.4f), new(11, -3.4f), cloth.Darker(.4f), 1.4f);
            Line(new(3, 3.4f), new(11, 3.4f), cloth.Darker(.4f), 1.4f);
        }
        else
            foreach (float finger in new[] { -3.6f, 0, 3.6f })
                Line(new(finger, -5), new(finger, 5), finger == 0 ? rib : seam, finger == 0 ? 1.2f : 2);
    }

    void Ball(SKPoint at, float radius)
    {
        paint.Color = Rgb.Of(0x7C0F24);
        canvas.DrawCircle(at.X + .4f, at.Y + .5f, radius + .8f, paint);
        paint.Color = Rgb.Of(0xE23443);
        canvas.DrawCircle(at, radius, paint);
        if (sight.Small)
            return;
        Line(
            new(at.X + 1, at.Y - radius),
            new(at.X + 2, at.Y + radius),
            SKColors.White.Opacity(.85f),
            1.4f,
            round: false
        );
        paint.Color = SKColors.White.Opacity(.6f);
        canvas.DrawCircle(at.X - radius * .4f, at.Y - radius * .4f, radius * .26f, paint);
    }
}
