using System.Numerics;

namespace Vantrel.Look;

/// <summary>
/// Draws legs and arms, and what is worn on them. <c>side</c> is <see cref="Left"/> or <see cref="Right"/>.
/// </summary>
readonly ref partial struct Body
{
    const float Thigh = 45;
    const float Shin = 43;
    const float UpperArm = 33;
    const float Forearm = 32;
    const float AnkleHeight = 9;

    static readonly SKColor ribColor = Rgb.Of(0x9FADD2);

    /// <summary>
    /// Returns the position of a knee or elbow, given the ends of the limb, the lengths of its two parts, and the
    /// direction in which it bends.
    /// </summary>
    static Vector3 FindJoint(Vector3 start, Vector3 end, float firstLength, float secondLength, Vector3 bendDirection)
    {
        var limb = end - start;
        float distance = Math.Max(1, limb.Length());
        float reach = Math.Min(distance, firstLength + secondLength - .5f);
        var direction = limb / distance;

        // the joint is the corner of a triangle whose three sides are known
        float firstSquared = firstLength * firstLength;
        float along = (firstSquared - secondLength * secondLength + reach * reach) / (2 * reach);
        float aside = MathF.Sqrt(Math.Max(0, firstSquared - along * along));
        var sideways = bendDirection - direction * Vector3.Dot(bendDirection, direction);
        return start + direction * along + Vector3.Normalize(sideways) * aside;
    }

    Vector3 GetToeDirection(int side) => Posture.GetForward(posture.HipDirection + side * 14);

    Vector3 GetHipJoint(int side)
    {
        const float DistanceFromMiddle = 8.5f;
        return posture.Hip + Posture.GetRight(posture.HipDirection) * side * DistanceFromMiddle * widthFactor;
    }

    Vector3 GetKnee(int side, Vector3 foot)
    {
        var ankle = foot + new Vector3(0, 0, AnkleHeight);
        return FindJoint(GetHipJoint(side), ankle, Thigh, Shin, GetToeDirection(side));
    }

    /// <summary>Draws the trousers, the shoe and any pad. What is farther from the viewer is drawn first.</summary>
    void DrawLeg(int side, Vector3 foot)
    {
        Vector3 toes = GetToeDirection(side);
        Vector3 hip = GetHipJoint(side);
        Vector3 knee = GetKnee(side, foot);
        Vector3 ankle = foot + new Vector3(0, 0, AnkleHeight);
        // if a foot is out of reach, moves it closer, so that the leg isn't stretched
        if (Vector3.Distance(knee, ankle) > Shin + 1)
            ankle = knee + Vector3.Normalize(ankle - knee) * Shin;

        bool hasPad = outfit.Guards != Guards.None;
        if (IsSeenFromBehind(toes))
        {
            DrawShoe(ankle, toes, foot.Z);
            if (hasPad)
                DrawPad(hip, knee, ankle, toes);
            DrawTrouserLeg(hip, knee, ankle);
            if (hasPad)
                DrawStraps(Project(knee), Project(ankle));
        }
        else
        {
            DrawTrouserLeg(hip, knee, ankle);
            DrawShoe(ankle, toes, foot.Z);
            if (hasPad)
                DrawPad(hip, knee, ankle, toes);
        }
    }

    static bool IsSeenFromBehind(Vector3 toes) => toes.Y > .3f;

    /// <summary>Draws a leg of the trousers. Below a pad, it is a little thinner.</summary>
    void DrawTrouserLeg(Vector3 hip, Vector3 knee, Vector3 ankle)
    {
        bool hasPad = outfit.Guards != Guards.None;
        float halfWidthAtHip = 14.5f * widthFactor;
        float halfWidthAtKnee = (hasPad ? 9.5f : 10.5f) * widthFactor;
        float halfWidthAtAnkle = (hasPad ? 6.5f : 7) * widthFactor;
        DrawBentLimb(
            Project(hip),
            Project(knee),
            Project(ankle),
            halfWidthAtHip,
            halfWidthAtKnee,
            halfWidthAtAnkle,
            look.Trousers
        );
    }

    /// <summary>Draws a shoe; large ones have a coloured sole.</summary>
    /// <param name="lift">The height of the foot above the ground.</param>
    void DrawShoe(Vector3 ankle, Vector3 toes, float lift)
    {
        // the toes of a raised foot point down
        float drop = Math.Clamp(lift * .5f, 0, 13);
        float length = 13 - drop * .3f;
        SKPoint heel = Project(ankle - toes * 4 - new Vector3(0, 0, 4));
        SKPoint toe = Project(ankle + toes * length - new Vector3(0, 0, 5 + drop));
        float size = view.IsSmall ? 1.25f : 1;
        DrawStraightLimb(heel, toe, startWidth: 6.8f * size, endWidth: 5.8f * size, white);
        if (view.IsSmall)
            return;
        SKPoint soleStart = new(heel.X, heel.Y + 5);
        SKPoint soleEnd = new(toe.X, toe.Y + 4);
        DrawLine(soleStart, soleEnd, look.Trim.Darken(.1f), width: 2.4f);
    }

    /// <summary>Draws a pad in front of the shin. From behind, only its sides are visible.</summary>
    void DrawPad(Vector3 hip, Vector3 knee, Vector3 ankle, Vector3 toes)
    {
        // the pad reaches from above the knee almost to the ankle
        Vector3 inFront = toes * 4.5f;
        SKPoint top = Project(knee + (hip - knee) * .3f + inFront);
        SKPoint bend = Project(knee + inFront);
        SKPoint bottom = Project(ankle + (knee - ankle) * .1f + inFront * .7f);
        float size = view.IsSmall ? 1.2f : 1;
        DrawBentLimb(top, bend, bottom, 10.5f * size, 12 * size, 9 * size, white);
        if (IsSeenFromBehind(toes))
            return;

        // the strap below the knee
        if (view.IsSmall)
        {
            DrawAcross(bend, bottom, halfLength: 13 * size, look.Trim, width: 5);
            return;
        }
        DrawPadRibs(bend, bottom, toes);
        DrawAcross(bend, bottom, halfLength: 12, look.Trim, width: 4);
    }

    /// <summary>Draws the lines that run down a pad, as far as they are on its visible side.</summary>
    void DrawPadRibs(SKPoint top, SKPoint bottom, Vector3 toes)
    {
        const float PadRadius = 10;
        const float MinNearness = .15f;
        const float AngleBetweenRibs = .62f;
        SKPoint down = bottom - top;
        SKPoint direction = GetDirection(top, bottom);
        foreach (float angle in new[] { -AngleBetweenRibs, 0, AngleBetweenRibs })
        {
            // a pad is round, with its middle in the direction of the toes. Turned by the rib's angle, this direction
            // shows how far the rib is towards the viewer, and how far to the side
            var (sin, cos) = MathF.SinCos(angle);
            float nearness = -toes.Y * cos - toes.X * sin;
            if (nearness < MinNearness)
                continue;
            float distanceFromMiddle = PadRadius * (toes.X * cos - toes.Y * sin);
            SKPoint aside = new(direction.Y * distanceFromMiddle, -direction.X * distanceFromMiddle);
            // the ribs end before the edges of the pad, and get closer towards the foot
            SKPoint ribTop = top + aside + Geometry.Scale(down, .2f);
            SKPoint ribBottom = top + Geometry.Scale(aside, .8f) + Geometry.Scale(down, .96f);
            DrawLine(ribTop, ribBottom, ribColor.WithOpacity(.85f), width: 1.7f);
        }
    }

    /// <summary>Draws a band across a limb at <paramref name="middle"/>.</summary>
    /// <param name="towards">Another point on the limb, which gives its direction.</param>
    void DrawAcross(SKPoint middle, SKPoint towards, float halfLength, SKColor color, float width)
    {
        SKPoint direction = GetDirection(middle, towards);
        SKPoint side = new(direction.Y * halfLength, -direction.X * halfLength);
        DrawLine(middle - side, middle + side, color, width, round: false);
    }

    /// <summary>Draws the three straps of a pad around the back of the leg. The upper one is coloured.</summary>
    void DrawStraps(SKPoint knee, SKPoint ankle)
    {
        for (int i = 0; i < 3; i++)
        {
            var middle = Geometry.Lerp(knee, ankle, .1f + i * .32f);
            var color = i == 0 ? look.Trim : white.Darken(.08f);
            float halfLength = (10.5f - i) * widthFactor;
            DrawAcross(middle, ankle, halfLength, color, width: 4.4f);
        }
    }

    Vector3 GetShoulder(int side) =>
        posture.Neck
        + Posture.GetRight(posture.ShoulderDirection) * side * (HalfShoulderWidth + 5.5f)
        - new Vector3(0, 0, 5);

    /// <summary>Returns the position of the elbow, which follows from those of the shoulder and the hand.</summary>
    Vector3 GetElbow(int side, Vector3 hand)
    {
        Vector3 right = Posture.GetRight(posture.ShoulderDirection);
        Vector3 forward = Posture.GetForward(posture.ShoulderDirection);
        Vector3 shoulder = GetShoulder(side);
        // elbows hang down and a little back, but those of raised arms point sideways
        float raised = Math.Clamp((hand.Z - shoulder.Z) / 40, 0, 1);
        Vector3 outwards = right * side * (.5f + .6f * raised);
        Vector3 backwards = -forward * (.35f - .5f * raised);
        Vector3 downwards = -Vector3.UnitZ * (1 - raised);
        return FindJoint(shoulder, hand, UpperArm, Forearm, outwards + backwards + downwards);
    }

    /// <summary>Returns the position of a hand, moved towards the shoulder if it is out of the arm's reach.</summary>
    Vector3 LimitReach(int side, Vector3 hand)
    {
        const float Reach = UpperArm + Forearm;
        var shoulder = GetShoulder(side);
        var arm = hand - shoulder;
        return arm.Length() <= Reach ? hand : shoulder + arm * (Reach / arm.Length());
    }

    void DrawArm(int side, Vector3 hand)
    {
        SKPoint shoulder = Project(GetShoulder(side));
        SKPoint elbow = Project(GetElbow(side, hand));
        SKPoint wrist = Project(LimitReach(side, hand));
        DrawBentLimb(shoulder, elbow, wrist, 7 * widthFactor, 6.6f * widthFactor, 4.9f * widthFactor, look.Skin);
        DrawSleeve(shoulder, elbow);
    }

    /// <summary>Draws a short sleeve, with a band near its end.</summary>
    void DrawSleeve(SKPoint shoulder, SKPoint elbow)
    {
        var sleeveEnd = Geometry.Lerp(shoulder, elbow, .74f);
        var bandMiddle = Geometry.Lerp(shoulder, elbow, .82f);
        float halfWidthAtEnd = 9.2f * widthFactor;
        DrawStraightLimb(shoulder, sleeveEnd, startWidth: 10.8f * widthFactor, halfWidthAtEnd, look.Shirt);
        if (view.IsSmall)
            return;
        DrawAcross(bandMiddle, elbow, halfWidthAtEnd, look.Trim, width: 3.6f);

        // covers the seam between the shirt and the sleeve
        var neck = Project(posture.Neck - new Vector3(0, 0, 8));
        var seam = Geometry.Lerp(TowardsLight(shoulder, by: 1), neck, .2f);
        DrawDisc(seam, 8.6f * widthFactor, Light(look.Shirt));
    }

    /// <summary>Draws a hand or glove, and the ball if the hand holds it.</summary>
    void DrawHand(int side, Vector3 position)
    {
        SKPoint elbow = Project(GetElbow(side, position));
        SKPoint hand = Project(LimitReach(side, position));
        float size = view.IsSmall ? 1.4f : 1;
        if (hasBall && side == BallSide)
        {
            SKPoint direction = GetDirection(elbow, hand);
            SKPoint fingertips = new(hand.X + direction.X * 8, hand.Y + direction.Y * 8);
            DrawBall(fingertips, 6.6f * size);
        }

        float armAngle = GetAngle(hand - elbow);
        float batAngle = HoldsBat(position) ? GetAngle(Project(posture.BatDirection)) : armAngle;
        switch (outfit.Guards)
        {
            case Guards.None:
                DrawBareHand(hand, size, armAngle);
                break;
            case Guards.Batting:
                DrawBattingGlove(hand, size, batAngle);
                break;
            case Guards.Keeping:
                DrawKeepingGlove(hand, size, batAngle);
                break;
        }
    }

    /// <summary>The side of the hand that holds the ball: the left one only for bowlers who bowl with it.</summary>
    int BallSide
    {
        get
        {
            bool isBowler = !HasBat && outfit.Guards == Guards.None;
            return isBowler && look.BowlsLeftArm ? Left : Right;
        }
    }

    /// <summary>Draws a bare hand; large ones have a thumb and an outline.</summary>
    void DrawBareHand(SKPoint hand, float size, float angle)
    {
        if (view.IsSmall)
        {
            DrawDisc(hand, 6 * size, look.Skin);
            return;
        }
        // a dark disc behind the hand is its outline
        DrawDisc(hand, radius: 7, Shade(look.Skin));
        DrawDisc(hand, 6 * size, look.Skin);
        using var _ = canvas.Transform(hand.X, hand.Y, turn: angle);
        DrawLine(new(-2, -5), new(4, -6), look.Skin, width: 4); // the thumb
        DrawLine(new(1, 1.5f), new(5, 1.5f), look.Skin.Darken(.28f), width: 1.2f); // a gap between the fingers
    }

    /// <summary>Draws a white glove with three lines along the fingers.</summary>
    void DrawBattingGlove(SKPoint hand, float size, float angle)
    {
        const float LineDistance = 3.6f;
        using var _ = canvas.Transform(hand.X, hand.Y, size, angle);
        DrawGloveShape(new SKRect(-7.5f, -8.5f, 7.5f, 8.5f), white);
        if (view.IsSmall)
            return;
        DrawLineAlong(-LineDistance, look.Trim, width: 2);
        DrawLineAlong(0, ribColor, width: 1.2f);
        DrawLineAlong(LineDistance, look.Trim, width: 2);
    }

    void DrawLineAlong(float x, SKColor color, float width) => DrawLine(new(x, -5), new(x, 5), color, width);

    /// <summary>Draws a wide glove with a line across its back, and gaps between its fingers.</summary>
    void DrawKeepingGlove(SKPoint hand, float size, float angle)
    {
        const float FingerStart = 3;
        const float FingerEnd = 11;
        const float GapDistance = 3.4f;
        using var _ = canvas.Transform(hand.X, hand.Y, size, angle);
        DrawGloveShape(new SKRect(-9, -10, 13, 10), look.Trim);
        if (view.IsSmall)
            return;
        DrawLine(new(-5, -8), new(-5, 8), white, width: 2.4f);
        foreach (int side in Shapes.Sides)
        {
            float y = side * GapDistance;
            DrawLine(new(FingerStart, y), new(FingerEnd, y), look.Trim.Darken(.4f), width: 1.4f);
        }
    }

    void DrawGloveShape(SKRect area, SKColor color)
    {
        paint.Color = color.Darken(.45f);
        canvas.DrawRoundRect(area.Grown(1.1f), 6, 6, paint);
        paint.Color = color;
        canvas.DrawRoundRect(area, 5.5f, 5.5f, paint);
    }

    /// <summary>
    /// Draws the ball with a dark rim. On the ground it is white, like the <see cref="GroundBall"/>. In pictures it is
    /// red, with a seam and a gleam.
    /// </summary>
    void DrawBall(SKPoint middle, float radius)
    {
        if (view.IsSmall)
        {
            DrawDisc(middle, radius + 3, Palette.Night);
            DrawDisc(middle, radius, white);
            return;
        }
        SKPoint rimMiddle = new(middle.X + .4f, middle.Y + .5f);
        DrawDisc(rimMiddle, radius + .8f, Rgb.Of(0x7C0F24));
        DrawDisc(middle, radius, Rgb.Of(0xE23443));
        SKPoint seamTop = new(middle.X + 1, middle.Y - radius);
        SKPoint seamBottom = new(middle.X + 2, middle.Y + radius);
        DrawLine(seamTop, seamBottom, SKColors.White.WithOpacity(.85f), width: 1.4f, round: false);
        SKPoint gleam = new(middle.X - radius * .4f, middle.Y - radius * .4f);
        DrawDisc(gleam, radius * .26f, SKColors.White.WithOpacity(.6f));
    }
}
