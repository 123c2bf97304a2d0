/*
 * Adds static members to ScreenUtils itself, so callers write ScreenUtils.MinDimension; nothing is
 * cached here, and each read computes its value anew.
 */
namespace Twinsight.Framework.Core;

/// <summary>Additional measurements of the screen.</summary>
public static class ScreenUtilsExt
{
    extension(ScreenUtils)
    {
        public static Vector2 TabletReferenceResolution => new(834, 1194);

        public static float MinDimension
        {
            get
            {
                // Stage takes precedence, and the screen's size counts only while Stage is null; a
                // size of 834 by 1194 gives 834.
                var size = ScreenUtils.Stage ?? App.Current.Screen.Size;
                return Math.Min(size.X, size.Y);
            }
        }

        public static float InverseScreenAspect => 1 / ScreenUtils.ScreenAspect;

        public static Box SmallestSafeArea(Box rect) => ScreenUtils.ScaledSafeArea(rect);

        /// <summary>Returns the number of pixels per canvas unit.</summary>
        public static float GetScaleForExpandMode(Canvas scaler) => scaler.PixelScale;
    }
}
