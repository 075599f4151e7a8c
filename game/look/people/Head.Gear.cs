namespace Vantrel.Look;

/// <summary>Draws hair and headwear.</summary>
readonly ref partial struct Head
{
    /// <summary>
    /// The heights of the lower edges of hair and headwear, measured at equal steps around the head, from the face to
    /// the back.
    /// </summary>
    static readonly float[] croppedHairEdge = [10, 9.6f, 8.6f, 7, 1, 1.5f, -7, -9, -9.5f];
    static readonly float[] fringeEdge = [8, 7.6f, 7, 5, -2, 0, -9, -11, -12];
    static readonly float[] longHairEdge = [8, 7.4f, 6, 1, -9, -13, -15, -16, -16];
    static readonly float[] capEdge = [8.4f, 8.2f, 7.6f, 6.6f, 5.4f, 4.4f, 3.6f, 3, 3];
    static readonly float[] helmetEdge = [8, 7.6f, 6, 0, -8, -10, -11, -12, -12];
    static readonly float[] headbandEdge = [5.5f, 5.4f, 5.2f, 5, 4.6f, 4.2f, 4, 3.6f, 3.5f];
    static readonly float[] turbanEdge = [8, 7.6f, 6.4f, 4, 1, -1, -3, -4, -4];

    /// <summary>The angle between two of these steps, in degrees.</summary>
    const float EdgeStep = 22.5f;

    /// <summary>Whether headgear is drawn. Turbans and scarves replace all headgear except helmets.</summary>
    bool WearsHeadgear
    {
        get
        {
            if (outfit.Head == Headgear.Helmet)
                return true;
            bool hasTurbanOrScarf = look.Person.Hairstyle is Hairstyle.Turban or Hairstyle.Scarf;
            return outfit.Head != Headgear.Hair && !hasTurbanOrScarf;
        }
    }

    /// <summary>Draws hair or headwear that covers the head from the top down to an edge.</summary>
    /// <param name="edge">The heights of the edge around the head.</param>
    /// <param name="edgeShift">How much higher than these heights the edge is drawn.</param>
    void DrawCover(float radius, float top, float[] edge, SKColor color, float edgeShift = 0)
    {
        int steps = view.IsSmall ? 6 : 12;
        using var builder = new SKPathBuilder();
        SKPoint left = GetEdgePoint(edge, -90, radius, edgeShift);
        builder.MoveTo(left);
        for (int i = 1; i <= steps; i++)
            builder.LineTo(GetEdgePoint(edge, -90 + 180f * i / steps, radius, edgeShift));
        // over the top of the head and back to the left side
        builder.CubicTo(new(radius * 1.04f, -top * .72f), new(radius * .62f, -top), new(0, -top));
        builder.CubicTo(new(-radius * .62f, -top), new(-radius * 1.04f, -top * .72f), left);
        builder.Close();
        using var cover = builder.Detach();
        DrawShape(cover, color);
    }

    /// <summary>Returns a point on the lower edge of hair or headwear.</summary>
    /// <param name="edge">The heights of the edge, from the middle of the face to the back of the head.</param>
    /// <param name="angle">Where on the visible side of the head the point is, in degrees: from -90 on the left to 90 on
    /// the right.</param>
    SKPoint GetEdgePoint(float[] edge, float angle, float radius, float shift)
    {
        float angleFromFace = MathF.Abs(angle - facing) % 360;
        if (angleFromFace > 180)
            angleFromFace = 360 - angleFromFace;
        // stays below the last index, because the height is interpolated towards the next one
        float position = Math.Min(angleFromFace / EdgeStep, 7.999f);
        int index = (int)position;
        float height = edge[index] + (edge[index + 1] - edge[index]) * (position % 1) + shift;
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new(radius * sin, -height + view.Down * radius * cos * .6f);
    }

    /// <summary>Draws headwear like <see cref="DrawCover"/>, but with an outline and a gleam.</summary>
    void DrawDome(float radius, float top, float[] edge, SKColor color)
    {
        // on small figures, only helmets get an outline, to set them apart from the shirt below
        bool hasOutline = !view.IsSmall || edge == helmetEdge;
        if (hasOutline)
            DrawCover(radius + 1, top + 1, edge, color.Darken(.42f), edgeShift: -1);
        DrawCover(radius, top, edge, color);
        if (!view.IsSmall)
            DrawOval(-radius * .42f, -top * .66f, radius * .3f, top * .13f, color.Lighten(.34f));
    }

    /// <summary>Draws the hair that hangs down at the back of the head.</summary>
    void DrawHairAtBack()
    {
        var color = look.Person.HairColor;
        var nape = Project(180, height: -9, radius: 7);
        switch (look.Person.Hairstyle)
        {
            case Hairstyle.Long:
                DrawOval(nape.X, nape.Y, 14, 18, color.Darken(.15f));
                break;
            case Hairstyle.Bob:
                DrawOval(nape.X, nape.Y, 14, 13, color.Darken(.15f));
                break;
            case Hairstyle.Scarf:
                DrawOval(nape.X, nape.Y, 14, 18, look.Shirt.Darken(.2f));
                break;
            case Hairstyle.Bun:
                var bun = Project(180, height: 8, radius: 15);
                DrawOval(bun.X, bun.Y, 6.5f, 6.5f, color);
                break;
        }
    }

    /// <summary>Draws the hair on top of the head, or what is worn instead of it, such as a turban.</summary>
    void DrawHair()
    {
        if (outfit.Head == Headgear.Helmet)
            return;
        var color = look.Person.HairColor;
        var hairstyle = look.Person.Hairstyle;
        bool isLong = hairstyle is Hairstyle.Long or Hairstyle.Bob;
        if (WearsHeadgear && hairstyle != Hairstyle.None)
        {
            // only the hair below the headgear is visible, so all hairstyles are drawn flat
            DrawCover(radius: 14.8f, top: 16, isLong ? longHairEdge : croppedHairEdge, color);
            return;
        }
        switch (hairstyle)
        {
            case Hairstyle.None:
                break;
            case Hairstyle.Turban:
                DrawTurban();
                break;
            case Hairstyle.Scarf:
                DrawDome(radius: 16.6f, top: 20, longHairEdge, look.Shirt);
                break;
            case Hairstyle.Cropped:
                DrawCover(radius: 14.8f, top: 18, croppedHairEdge, color);
                break;
            case Hairstyle.Afro:
                DrawCover(radius: 20, top: 26, croppedHairEdge, color);
                break;
            case Hairstyle.Curly:
                DrawCurls();
                DrawCover(radius: 15, top: 19, fringeEdge, color);
                break;
            case Hairstyle.Quiff:
                DrawCover(radius: 15, top: 19.5f, croppedHairEdge, color);
                if (faceNear > -.2f)
                    DrawOval(faceRight * 8, -15.5f, 9.5f, 6, color);
                break;
            case Hairstyle.Long or Hairstyle.Bob:
                DrawCover(radius: 15.8f, top: 20, longHairEdge, color);
                break;
            default:
                DrawCover(radius: 15.4f, top: 20, fringeEdge, color);
                break;
        }
    }

    /// <summary>Draws a turban in the trim's colour, with two folds if it is seen from the front.</summary>
    void DrawTurban()
    {
        DrawDome(radius: 17.4f, top: 23, turbanEdge, look.Trim);
        if (faceNear <= -.2f || view.IsSmall)
            return;
        // two folds rise from the middle of the forehead to the sides
        SKPoint forehead = Project(0, height: 8, radius: 17);
        DrawLine(forehead, Project(62, height: 17, radius: 15), look.Trim.Darken(.3f), width: 1.5f);
        DrawLine(forehead, Project(-62, height: 17, radius: 15), look.Trim.Darken(.3f), width: 1.5f);
    }

    /// <summary>Draws an arc of curls over the top of the head, from ear to ear.</summary>
    void DrawCurls()
    {
        const int CurlCount = 7;
        const float FirstDegrees = -84;
        const float DegreesBetween = 28;
        const float Radius = 6;
        for (int i = 0; i < CurlCount; i++)
        {
            var (sin, cos) = MathF.SinCos((FirstDegrees + i * DegreesBetween) * MathF.PI / 180);
            var color = look.Person.HairColor.Lighten(i % 2 * .08f);
            DrawOval(13.5f * sin, -6 - 12.5f * cos, Radius, Radius, color);
        }
    }

    /// <summary>Draws a cap, hat, helmet or headband. A peak that points away from the viewer is drawn first.</summary>
    void DrawHeadgear()
    {
        bool hasPeak = outfit.Head is Headgear.Cap or Headgear.Helmet;
        bool isPeakBehindHead = faceNear < .1f;
        if (hasPeak && isPeakBehindHead)
            DrawPeak();
        switch (outfit.Head)
        {
            case Headgear.Cap:
                DrawDome(radius: 16.4f, top: 21, capEdge, look.Shirt);
                break;
            case Headgear.Hat:
                DrawHat();
                break;
            case Headgear.Helmet:
                DrawHelmet();
                break;
            case Headgear.Headband:
                DrawHeadband();
                break;
        }
        if (hasPeak && !isPeakBehindHead)
            DrawPeak();
    }

    /// <summary>Draws the peak of a cap or helmet.</summary>
    void DrawPeak()
    {
        bool isHelmet = outfit.Head == Headgear.Helmet;
        var color = isHelmet ? look.Shirt.Darken(.22f) : look.Trim;
        if (view.IsSmall)
        {
            var middle = Project(0, height: 3);
            DrawOval(middle.X, middle.Y - 4, 5 + 8 * MathF.Abs(faceNear), 3.4f, color);
            return;
        }
        using var peak = isHelmet
            ? CreatePeak(innerRadius: 17, outerRadius: 25, height: 9)
            : CreatePeak(innerRadius: 14.5f, outerRadius: 27, height: 9.6f);
        DrawShape(peak, color);
        DrawOutline(peak, color.Darken(.5f), width: 1);
    }

    /// <summary>Returns the visible part of a peak that runs around the forehead.</summary>
    /// <param name="innerRadius">The distance of its inner edge from the middle of the head.</param>
    SKPath CreatePeak(float innerRadius, float outerRadius, float height)
    {
        const int Steps = 8;
        const float HalfWidth = 62;
        const float Thickness = 2;
        var (start, width) = GetVisiblePart(HalfWidth);
        Span<SKPoint> corners = stackalloc SKPoint[2 * (Steps + 1)];
        for (int i = 0; i <= Steps; i++)
        {
            float angle = start + width * i / Steps;
            float aside = angle / 15;
            // the peak bends down towards its sides, and is longest in the middle
            float drop = aside * aside * .16f;
            float reach = innerRadius + (outerRadius - innerRadius) * MathF.Cos(aside * .36f);
            corners[i] = Project(angle, height - drop, reach);
            corners[^(i + 1)] = Project(angle, height + Thickness - drop, innerRadius);
        }
        return Shapes.CreatePolygon(corners);
    }

    void DrawHat()
    {
        const float BrimRadius = 24;
        const float OutlineRadius = BrimRadius + 1;
        DrawOval(0, -4, OutlineRadius, OutlineRadius * .32f, white.Darken(.4f));
        DrawOval(0, -4.8f, BrimRadius, BrimRadius * .3f, white.Darken(.08f));
        DrawDome(radius: 16, top: 21, capEdge, white);
    }

    void DrawHeadband()
    {
        DrawCover(radius: 15, top: 19, croppedHairEdge, look.Person.HairColor);
        DrawCover(radius: 15.4f, top: 11.5f, headbandEdge, look.Trim);
    }

    void DrawHelmet()
    {
        DrawDome(radius: 18.8f, top: 24, helmetEdge, view.IsSmall ? look.Shirt.Darken(.2f) : look.Shirt);
        DrawHelmetStripe();
        DrawGrille();
    }

    /// <summary>
    /// Draws the visible part of a stripe that runs from the front of the helmet over its top to the back.
    /// </summary>
    void DrawHelmetStripe()
    {
        const int Steps = 12;
        const float TopHeight = 21.4f;
        using var builder = new SKPathBuilder();
        bool isEmpty = true;
        for (int i = 0; i <= Steps; i++)
        {
            // a half circle: the cosine falls from 1 at the front to -1 at the back, and the sine is 1 at the top
            var (sin, cos) = MathF.SinCos(i * MathF.PI / Steps);
            bool isHidden = faceNear * cos < -.04f;
            if (isHidden)
                continue;
            // the stripe ends higher above the face than at the back
            float endHeight = cos > 0 ? 9 : -9;
            var point = new SKPoint(faceRight * 17 * cos, -(endHeight + (TopHeight - endHeight) * sin));
            AddPoint(builder, point, ref isEmpty);
        }
        using var stripe = builder.Detach();
        DrawOutline(stripe, look.Trim, 1.5f + 5.5f * MathF.Abs(faceNear), SKStrokeCap.Butt);
    }

    /// <summary>Draws the grille in front of the face.</summary>
    void DrawGrille()
    {
        if (view.IsSmall)
        {
            if (faceNear > .2f)
                DrawLine(Project(-46, height: -9, radius: 17), Project(46, height: -9, radius: 17), steel, width: 2.4f);
            return;
        }
        const float UpperBar = -4.5f;
        const float LowerBar = -11;
        DrawBar(UpperBar);
        DrawBar(LowerBar);
        foreach (float angle in new[] { -52, 0, 52f })
            if (GetNearness(angle) > -.1f)
                DrawLine(
                    Project(angle, UpperBar, radius: 20),
                    Project(angle, LowerBar, radius: 19.5f),
                    steel,
                    width: 1.7f
                );
    }

    /// <summary>Draws the visible part of a bar that runs around the face.</summary>
    void DrawBar(float height)
    {
        const float MaxAngle = 80;
        const float Step = 16;
        using var builder = new SKPathBuilder();
        bool isEmpty = true;
        for (float angle = -MaxAngle; angle <= MaxAngle; angle += Step)
        {
            if (GetNearness(angle) < -.12f)
                continue;
            var point = Project(angle, height, 20 - MathF.Abs(angle) * .012f);
            AddPoint(builder, point, ref isEmpty);
        }
        using var bar = builder.Detach();
        DrawOutline(bar, steel, width: 1.9f);
    }
}
