namespace Twinsight.Framework.Core;

/// <summary>The folders in which a <see cref="FileBinaryDataProvider"/> can keep its files.</summary>
public enum FileDataType { GameSave, GameContent, OpsSave, OpsContent }
