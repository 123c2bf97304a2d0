namespace Twinsight.Framework.Core;

/// <summary>The digests that <see cref="HashUtils"/> computes.</summary>
public enum HashAlgorithmType { MD5, SHA1, SHA256, SHA384, SHA512 }
