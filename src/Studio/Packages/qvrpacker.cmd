@rem The packing tool under the name by which QVRDataPacker looks for it.
@dotnet "%~dp0Twinsight.Studio.dll" package %*
