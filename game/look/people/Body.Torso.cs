using System.Numerics;

namespace Vantrel.Look;

/// <summary>Draws the neck and the shirt.</summary>
readonly ref partial struct Body
{
    /// <summary>The corners of the torso in the picture, and the radii with which they are rounded.</summary>
    readonly record struct TorsoShape(
        SKPoint LeftShoulder,
        SKPoint RightShoulder,
        SKPoint RightHip,
        SKPoint LeftHip,
        float ShoulderRadius,
        float HipRadius
    )
    {
        /// <summary>The direction from the middle of the shoulders to the middle of the hips.</summary>
        public SKPoint Spine =>
            GetDirection(Geometry.Lerp(LeftShoulder, RightShoulder, .5f), Geometry.Lerp(LeftHip, RightHip, .5f));

        /// <param name="margin">How much larger than the torso the outline is.</param>
        public SKPath CreateOutline(float margin = 0) =>
            Geometry.CreateTorso(
                LeftShoulder,
                RightShoulder,
                RightHip,
                LeftHip,
                ShoulderRadius + margin,
                HipRadius + margin
            );
    }

    /// <summary>Draws the neck, and the shirt with its bands, its collar and the player's number.</summary>
    void DrawTorso()
    {
        Vector3 acrossShoulders = Posture.GetRight(posture.ShoulderDirection) * HalfShoulderWidth;
        Vector3 acrossHips = Posture.GetRight(posture.HipDirection) * 7.5f * look.Person.WidthFactor;
        Vector3 down = new(0, 0, -8);
        var torso = new TorsoShape(
            LeftShoulder: Project(posture.Neck - acrossShoulders + down),
            RightShoulder: Project(posture.Neck + acrossShoulders + down),
            RightHip: Project(posture.Hip + acrossHips),
            LeftHip: Project(posture.Hip - acrossHips),
            ShoulderRadius: 12 * widthFactor,
            HipRadius: 10.5f * widthFactor
        );
        DrawNeck();
        DrawShirt(torso);
        DrawWaistBand(torso, part: .6f, width: 4.4f, look.Trim);
        if (view.IsSmall)
            return;
        DrawWaistBand(torso, part: .76f, width: 1.8f, look.Trim.WithOpacity(.6f));
        DrawCollarAndNumber(torso.Spine);
    }

    void DrawNeck()
    {
        SKPoint neck = Project(posture.Neck);
        SKPoint head = Project(HeadPosition);
        DrawLine(new(neck.X, neck.Y + 3), Geometry.Lerp(neck, head, .6f), look.Skin.Darken(.25f), 12 * widthFactor);
    }

    /// <summary>
    /// Draws the shirt twice: first dark, as its outline and shade, and then a little smaller in its own colour.
    /// </summary>
    void DrawShirt(TorsoShape torso)
    {
        if (view.IsSmall)
        {
            using var edge = torso.CreateOutline(margin: 2);
            using var shirt = torso.CreateOutline();
            DrawShape(edge, look.Shirt.Darken(.5f));
            DrawShape(shirt, look.Shirt);
            return;
        }
        var lightPart = new TorsoShape(
            TowardsLight(torso.LeftShoulder, by: .5f),
            TowardsLight(torso.RightShoulder, by: 2.4f),
            TowardsLight(torso.RightHip, by: 3.4f),
            TowardsLight(torso.LeftHip, by: .5f),
            torso.ShoulderRadius * .9f,
            torso.HipRadius * .86f
        );
        using var darkShape = torso.CreateOutline(OutlineWidth);
        using var lightShape = lightPart.CreateOutline();
        DrawShape(darkShape, Shade(look.Shirt));
        DrawShape(lightShape, Light(look.Shirt));
    }

    /// <summary>Draws a band around the waist, seen a little from above.</summary>
    /// <param name="part">The position of the band, from 0 (the shoulders) to 1 (the hips).</param>
    void DrawWaistBand(TorsoShape torso, float part, float width, SKColor color)
    {
        SKPoint left = Geometry.Lerp(torso.LeftShoulder, torso.LeftHip, part);
        SKPoint right = Geometry.Lerp(torso.RightShoulder, torso.RightHip, part);
        float radius = torso.ShoulderRadius + (torso.HipRadius - torso.ShoulderRadius) * part;
        SKPoint spine = torso.Spine;
        // the distance between both sides, measured at right angles to the spine
        float distance = MathF.Abs((right.X - left.X) * spine.Y - (right.Y - left.Y) * spine.X);
        float halfLength = distance / 2 + radius - .4f;

        SKPoint middle = Geometry.Lerp(left, right, .5f);
        SKPoint side = new(spine.Y * halfLength, -spine.X * halfLength);
        SKPoint sag = new(spine.X * 6, spine.Y * 6);
        using var builder = new SKPathBuilder();
        builder.MoveTo(middle - side);
        builder.QuadTo(middle + sag, middle + side);
        using var band = builder.Detach();

        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        paint.StrokeCap = SKStrokeCap.Butt;
        DrawShape(band, color);
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>Draws the collar, and the name and number on the back, all turned with the body.</summary>
    void DrawCollarAndNumber(SKPoint spine)
    {
        const string CollarAtBack = "M-13 -1 C-6 3 6 3 13 -1";
        const string CollarAtFront = "M-12 -2 L0 10 L12 -2";

        float facingAway = MathF.Cos(posture.ShoulderDirection * MathF.PI / 180);
        bool isSeenFromSide = MathF.Abs(facingAway) < .3f;
        if (isSeenFromSide)
            return;
        bool isSeenFromBehind = facingAway > 0;

        // the x-axis runs along the shoulders, from left to right in the picture, and the y-axis down the spine
        SKPoint origin = Project(posture.Neck);
        SKPoint right = Project(Posture.GetRight(posture.ShoulderDirection));
        SKPoint x = isSeenFromBehind ? right : new(-right.X, -right.Y);
        canvas.Save();
        canvas.Concat(new SKMatrix(x.X, spine.X, origin.X, x.Y, spine.Y, origin.Y, 0, 0, 1));
        canvas.DrawShape(isSeenFromBehind ? CollarAtBack : CollarAtFront, look.Trim, stroke: 4);
        bool hasNumber = outfit.Number is { Length: > 0 };
        if (isSeenFromBehind && hasNumber)
            DrawNameAndNumber();
        canvas.Restore();
    }

    void DrawNameAndNumber()
    {
        var nameStyle = new TextStyle(FontFace.Numbers, 8.6f, SKColors.White, .5f, true);
        var numberStyle = new TextStyle(FontFace.Numbers, 28, SKColors.White, OutlineColor: look.Shirt.Darken(.6f));
        canvas.DrawText(outfit.Name, 0, 10, nameStyle, align: .5f);
        canvas.DrawText(outfit.Number, 0, 26, numberStyle, align: .5f);
    }
}
